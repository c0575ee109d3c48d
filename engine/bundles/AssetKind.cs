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
        new(".controller", typeof(AnimController), file => Ready(AnimController.Read(file.Text, file.Path, file.Mistakes))),
        new(".tree", typeof(BehaviourTree), BehaviourTree.Read),
        new(".sequence", typeof(Sequence), Sequence.Read),
        new(".material", typeof(Material), MaterialText.Read),
        new(".shader", typeof(Shader), file => Ready(ShaderText.Read(file.Text, file.Path, file.Mistakes))),
        new(".glb", typeof(Mesh), file => Ready(ModelReader.Read(file.Name, file.Bytes))),
        new(".png", typeof(Texture2D), file => Ready(Texture2D.Read(file.Name, file.Bytes))),
        new(".wav", typeof(SoundClip), file => Ready(WavReader.Read(file.Bytes))),
        new(".txt", typeof(TextAsset), file => Ready(new TextAsset(file.Bytes))),
        new(".bytes", typeof(TextAsset), file => Ready(new TextAsset(file.Bytes))),
    ];

    public int Rank => Array.IndexOf(Table, this);

    /// <summary>Nothing for files that are no assets of their own, such as those of interface packages.</summary>
    public static AssetKind? Of(string file) =>
        Array.Find(Table, kind => file.EndsWith(kind.Extension, StringComparison.OrdinalIgnoreCase));

    /// <summary>For assets that need nothing of the main thread.</summary>
    static Func<EngineObject?> Ready(EngineObject? asset) => () => asset;
}
