using Tools;

namespace Tests;

/// <summary>The game's own content as players get it, packed once for all tests.</summary>
public static class PackedContent
{
    static readonly Lazy<string> Packed = new(() =>
    {
        new Packer(Repository.Content, Repository.Root + "/build").Run();
        return Repository.Root + "/build/packaged";
    });

    public static string Folder => Packed.Value;
}
