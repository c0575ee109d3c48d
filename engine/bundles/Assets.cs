using System.Collections.Immutable;

namespace Engine;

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
