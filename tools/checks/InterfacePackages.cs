using Engine.UI;

namespace Tools;

/// <summary>The files of the interface are understood, and their addresses lead somewhere.</summary>
sealed class InterfacePackages : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        string root = $"{content.Sources.Root}/interface";
        foreach (string folder in Directory.Exists(root) ? Directory.EnumerateDirectories(root) : [])
        {
            var source = PackageSource.FromFolder(folder);
            found.AddRange(PackageReader.Read(source).Mistakes.Select(mistake => mistake with { File = $"{root}/{mistake.File}" }));
            Packages.Add(source);
        }
        found.AddRange(Packages.FindMissing().Select(mistake => mistake with { File = $"{root}/{mistake.File}" }));
    }
}
