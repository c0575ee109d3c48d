namespace Tools;

/// <summary>A bundle before it is made: from its sources alone it can be told whether it must be made again.</summary>
/// <param name="Head">The name by which the client asks for it; none for what is built in.</param>
/// <param name="File">The name of its file.</param>
sealed record BundlePlan(string Head, string File)
{
    readonly List<(string Name, SourceFile File)> sources = [];

    public IReadOnlyList<(string Name, SourceFile File)> Sources => sources;

    public string Key => ContentFolder.KeyOf([File, .. sources.Select(source => $"{source.Name} {AssetMaker.KeyOf(source.File)}")]);

    /// <param name="name">Its name in the bundle, with the ending that its author gave it.</param>
    public void Add(string name, SourceFile file) => sources.Add((name, file));
}
