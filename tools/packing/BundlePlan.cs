namespace Tools;

/// <summary>A bundle before it is made: from its sources alone it can be told whether it must be made again.</summary>
/// <param name="Head">The name by which the client asks for it; none for what is built in.</param>
/// <param name="File">The name of its file.</param>
sealed record BundlePlan(string Head, string File)
{
    readonly List<(string Name, SourceFile File)> sources = [];

    /// <summary>Paths are measured in a finished scene.</summary>
    public PathPlan? Paths => sources.Select(source => source.File).FirstOrDefault(file => file.Path.EndsWith(".paths", StringComparison.Ordinal)) is { } file
        ? PathPlan.Read(file, new ContentValues(file.Path, [])) : null;

    public IReadOnlyList<(string Name, SourceFile File)> Sources => sources;

    /// <summary>Finished bundles, by path and key, that its sources measure.</summary>
    public IReadOnlyList<(string Path, string Key)> Measured { get; init; } = [];

    public string Key => ContentFolder.KeyOf(
        [File, .. sources.Select(source => $"{source.Name} {AssetMaker.KeyOf(source.File)}"), .. Measured.Select(bundle => bundle.Key)]);

    /// <param name="name">Its name in the bundle, with the ending that its author gave it.</param>
    public void Add(string name, SourceFile file) => sources.Add((name, file));
}
