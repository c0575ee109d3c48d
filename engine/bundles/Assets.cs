using System.Collections.Immutable;

namespace Engine;

// Who asks for an asset begins at Assets; it finds the bundled one, which the reader of its kind makes.

/// <summary>Assets of all open bundles, and those that are built into the program.</summary>
public static class Assets
{
    /// <summary>A bundle in the packaged folder: what the program needs before it has opened any other.</summary>
    public const string BuiltInFile = "builtin.ab";

    static ImmutableArray<Bundle> open = [];
    static Bundle? builtIn;

    public static T? Find<T>(string name) where T : EngineObject => (T?)Find(typeof(T), name);

    /// <summary>The first one in the order in which the bundles were opened. What the program was built with comes last.</summary>
    public static EngineObject? Find(Type type, string name)
    {
        foreach (var bundle in open)
        {
            if (bundle.Load(type, name) is { } asset)
                return asset;
        }
        return BuiltInBundle()?.Load(type, name);
    }

    /// <summary>By its whole path, such as "Sound/click".</summary>
    public static EngineObject? BuiltIn(string path) => BuiltInBundle()?.Load(path);

    public static T? BuiltIn<T>(string path) where T : EngineObject => BuiltInBundle()?.Load<T>(path);

    /// <summary>A template gives a scene object, a material or a sound a new asset of the same name; all others are shared.</summary>
    public static EngineObject Copy(EngineObject asset) => asset switch
    {
        SceneObject template => template.Copy(),
        ICopiedAsset copied => copied.MakeCopy(),
        _ => asset,
    };

    /// <summary>Lets go of an asset that nobody uses any more. Whoever asks for it again gets it anew.</summary>
    public static void Release(EngineObject asset) => asset.DestroyNow();

    /// <summary>Frees the memory of what nothing refers to any more, in the background.</summary>
    public static void UnloadUnused() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);

    /// <summary>From any thread.</summary>
    internal static BundledAsset? Locate(Type type, string name)
    {
        foreach (var bundle in open)
        {
            if (bundle.Find(type, name) is { } asset)
                return asset;
        }
        return builtIn?.Find(type, name);
    }

    internal static Bundle? BuiltInBundle()
    {
        if (builtIn == null && File.Exists($"{Folders.Packaged}/{BuiltInFile}"))
        {
            builtIn = Bundle.Open($"{Folders.Packaged}/{BuiltInFile}", 0);
            open = open.Remove(builtIn!);
        }
        return builtIn;
    }

    /// <summary>The built-in assets name the layers, which all other content may use.</summary>
    internal static void Start()
    {
        if (BuiltIn<TextAsset>("layers") is not { } layers)
            return;
        var mistakes = new List<SourceMistake>();
        Layers.Read(layers.Text, new SourceValues("layers.txt", mistakes));
        foreach (var mistake in mistakes)
            EngineLog.Error(mistake.ToString());
    }

    internal static void Add(Bundle bundle) => open = open.Add(bundle);

    internal static void Remove(Bundle bundle) => open = open.Remove(bundle);

    internal static void Stop()
    {
        foreach (var bundle in open)
            bundle.Unload(withObjects: true);
        builtIn?.Unload(withObjects: true);
        (open, builtIn) = ([], null);
    }
}

/// <summary>
/// An asset in an open bundle. <see cref="Prepare"/> does what any thread can do, once; <see cref="Get"/> the rest. Neither holds
/// a lock while it waits for another asset.
/// </summary>
sealed class BundledAsset(Bundle bundle, string file, string name, AssetKind kind)
{
    static readonly Func<EngineObject?> Nothing = static () => null;

    readonly Lock gate = new();
    List<AssetReference> references = [];
    Func<EngineObject?>? rest;
    EngineObject? asset;
    WeakReference<EngineObject>? loose;
    bool isMaking;

    public string Name { get; } = name;
    public string File { get; } = file;
    public AssetKind Kind { get; } = kind;

    /// <summary>The asset when it has been made and is still there.</summary>
    public EngineObject? Made => asset.OrNull() ?? (loose?.TryGetTarget(out var left) == true ? left.OrNull() : null);

    /// <summary>Takes the file apart, and those of all assets that it names.</summary>
    public void Prepare()
    {
        var seen = new HashSet<BundledAsset> { this };
        var waiting = new Stack<BundledAsset>(seen);
        var shapes = new HashSet<BundledAsset>();
        while (waiting.TryPop(out var next))
        {
            next.TakeApart();
            foreach (var reference in next.references)
            {
                var needed = next.Owner.Find(reference.Type, reference.Name) ?? Assets.Locate(reference.Type, reference.Name);
                if (needed == null)
                    continue;
                if (seen.Add(needed))
                    waiting.Push(needed);
                if (reference.AsShape)
                    shapes.Add(needed);
            }
        }
        foreach (var mesh in shapes)
            TriangleTree.Of((mesh.Made ?? mesh.rest?.Invoke()) as Mesh);
    }

    /// <summary>The asset, or nothing when its file makes none.</summary>
    public EngineObject? Get()
    {
        if (Made is { } made)
            return made;
        if (isMaking)
        {
            EngineLog.Error($"{Owner.Path}/{File} needs itself");
            return null;
        }
        Prepare();
        isMaking = true;
        try
        {
            asset = rest!();
            if (asset != null)
                asset.Name = Name;
        }
        catch (Exception error)
        {
            EngineLog.Failure($"{Owner.Path}/{File} could not be made", error);
        }
        isMaking = false;
        // kept only when there is nothing, so that a broken file is read once
        rest = asset == null ? Nothing : null;
        return asset;
    }

    /// <summary>From now on the asset lives only as long as somebody uses it.</summary>
    public void Loosen()
    {
        if (asset == null)
            return;
        loose = new WeakReference<EngineObject>(asset);
        asset = null;
    }

    public void Destroy() => Made?.DestroyNow();

    Bundle Owner { get; } = bundle;

    void TakeApart()
    {
        lock (gate)
        {
            if (rest != null || Made != null)
                return;
            try
            {
                var source = new AssetFile($"{Owner.Path}/{File}", Name, Owner.ReadFile(File) ?? [], Owner);
                var last = Kind.Read(source);
                references = source.References;
                Tell(source.Mistakes);
                rest = () =>
                {
                    var made = last();
                    Tell(source.Mistakes);
                    return made;
                };
            }
            catch (Exception error)
            {
                EngineLog.Error($"{Owner.Path}/{File} cannot be read: {error.Message}");
                rest = Nothing;
            }
        }
    }

    static void Tell(List<SourceMistake> mistakes)
    {
        foreach (var mistake in mistakes)
            EngineLog.Error(mistake.ToString());
        mistakes.Clear();
    }
}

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

/// <summary>An asset whose receivers get their own, such as a material.</summary>
public interface ICopiedAsset
{
    /// <summary>The copy keeps the plain name.</summary>
    EngineObject MakeCopy();
}
