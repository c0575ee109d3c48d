using System.Security.Cryptography;

namespace Tools;

/// <summary>Makes the bytes of a bundle, and looks over the assets in it on the way.</summary>
static class BundleMaker
{
    /// <summary>Files without words that could name anything.</summary>
    static readonly HashSet<string> Mute = [".glb", ".png", ".wav", ".ttf", ".bytes", ".txt"];

    public static (byte[] Bytes, PackedBundle Record) Make(BundlePlan plan, string key, string root, List<SourceMistake> mistakes)
    {
        var files = new SortedDictionary<string, byte[]>(StringComparer.OrdinalIgnoreCase);
        var wants = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var (name, source) in plan.Sources)
        {
            var values = new ContentValues($"{root}/{source.Path}", mistakes);
            var references = new List<AssetReference>();
            foreach (var (entry, bytes) in Make(name, source, plan, values))
            {
                if (!files.TryAdd(entry, bytes))
                    values.Report(1, $"{plan.File} holds two files \"{entry}\"");
                references.AddRange(Look(entry, bytes, values.File, mistakes));
            }
            // where the author has named something counts before what was made of it
            foreach (var asset in values.References.Concat(references))
                wants.TryAdd($"{asset.Type.Name} {asset.Name}", $"{asset.File}:{asset.Line}");
        }

        byte[] packed = BundleFormat.Write(plan.Head == "" ? "" : BuildSettings.Identifier, files);
        bool isScene = files.Keys.Any(name => name.EndsWith(".scene", StringComparison.OrdinalIgnoreCase));
        string hash = Convert.ToHexStringLower(MD5.HashData(packed));
        string[] wanted = [.. wants.Select(want => $"{want.Key} at {want.Value}")];
        return (packed, new PackedBundle(key, hash, packed.Length, isScene, [.. files.Keys], wanted) { IsFaulty = mistakes.Count > 0 });
    }

    /// <summary>Whether it is an asset in words, which may name classes and other assets.</summary>
    public static bool NamesOthers(string file) => !Mute.Contains(Path.GetExtension(file)) && AssetKind.Of(file) != null;

    static IEnumerable<(string Name, byte[] Bytes)> Make(string name, SourceFile source, BundlePlan plan, ContentValues values)
    {
        try
        {
            return [.. AssetMaker.Make(name, source, plan, values)];
        }
        catch (Exception error) when (error is ArgumentException or InvalidOperationException or OverflowException or IOException)
        {
            values.Report(1, $"nothing can be made of this: {error.Message}");
            return [];
        }
    }

    /// <summary>Reads an asset as the client will, but makes nothing of it. Gives the other assets that it names.</summary>
    static List<AssetReference> Look(string entry, byte[] bytes, string source, List<SourceMistake> mistakes)
    {
        if (!NamesOthers(entry))
            return [];
        string path = source.EndsWith(Path.GetExtension(entry), StringComparison.Ordinal) ? source : $"{entry} of {source}";
        var file = new AssetFile(path, Path.GetFileNameWithoutExtension(entry), bytes);
        AssetKind.Of(entry)!.Read(file);
        mistakes.AddRange(file.Mistakes);
        return file.References;
    }
}
