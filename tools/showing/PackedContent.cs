namespace Tools;

/// <summary>All bundles of a packaged folder, opened at once.</summary>
sealed class PackedContent
{
    readonly List<Bundle> bundles;

    public PackedContent(string folder)
    {
        ulong offset = (ulong)BuildSettings.Identifier.Length;
        bundles = [.. Directory.EnumerateFiles(Path.Combine(folder, "AssetBundles"), "*.ab").Order(StringComparer.Ordinal)
            .Select(file => Bundle.Open(file, offset)).OfType<Bundle>()];
    }

    public IEnumerable<string> Scenes => bundles.SelectMany(bundle => bundle.SceneNames).Order(StringComparer.Ordinal);

    /// <summary>Object templates of the bundles whose file names begin so.</summary>
    public IEnumerable<SceneObject> Templates(string start) => bundles.Where(bundle => bundle.Path.StartsWith(start, StringComparison.Ordinal))
        .SelectMany(bundle => bundle.FileNames.Where(file => file.EndsWith(".object", StringComparison.Ordinal)).Select(file => bundle.Load<SceneObject>(file[..^7])))
        .OfType<SceneObject>();
}
