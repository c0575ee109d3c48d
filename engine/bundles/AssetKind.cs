namespace Engine;

/// <summary>
/// Reads one kind of asset: takes the file apart on any thread, and returns what is left to do on the main thread,
/// which gives the asset or nothing.
/// </summary>
public delegate Func<EngineObject?> AssetReader(AssetFile file);

/// <summary>
/// The kinds of assets, by the extension of their file. Each folder of the engine has its line here. Where several files
/// of a bundle share a name and nobody asks for a type, the upper line wins.
/// </summary>
public sealed record AssetKind(string Extension, Type Type, AssetReader Read)
{
    static readonly AssetKind[] Table =
    [
        new(".object", typeof(SceneObject), ObjectReader.Read),
        new(".scene", typeof(SceneAsset), SceneReader.Read),
        new(".data", typeof(DataAsset), DataReader.Read),
        new(".controller", typeof(AnimController), ReadController),
        new(".wav", typeof(SoundClip), WavReader.Read),
        new(".txt", typeof(TextAsset), ReadText),
        new(".bytes", typeof(TextAsset), ReadText),
    ];

    public int Rank => Array.IndexOf(Table, this);

    /// <summary>Nothing for files that are no assets of their own, such as those of interface packages.</summary>
    public static AssetKind? Of(string file) =>
        Array.Find(Table, kind => file.EndsWith(kind.Extension, StringComparison.OrdinalIgnoreCase));

    static Func<EngineObject?> ReadText(AssetFile file) => () => new TextAsset(file.Bytes);

    static Func<EngineObject?> ReadController(AssetFile file)
    {
        var controller = AnimController.Read(file.Text, file.Path, file.Mistakes);
        return () => controller;
    }
}
