namespace Engine;

/// <summary>
/// The open scenes. A scene can be loaded when it is built in or while its bundle is open; names compare without case.
/// </summary>
public static class Scenes
{
    static readonly Dictionary<string, SceneAsset> Added = new(StringComparer.OrdinalIgnoreCase);
    static readonly List<Scene> OpenScenes = [];
    static readonly List<SceneLoad> Loads = [];
    static int addedBuiltIn;

    /// <summary>Objects that outlive a change of scenes.</summary>
    internal static Scene Kept { get; private set; } = new("Kept");

    public static Scene Active { get; private set; } = Start();
    public static IReadOnlyList<Scene> Open => OpenScenes;

    /// <summary>Scenes that came with the program and not with a bundle.</summary>
    public static int BuiltInCount => addedBuiltIn + (Assets.BuiltInBundle()?.SceneNames.Count ?? 0);

    public static bool CanLoad(string name) => Added.ContainsKey(name) || Assets.Locate(typeof(SceneAsset), name) != null;

    public static void Add(SceneAsset asset, bool builtIn = false)
    {
        Added[asset.Name] = asset;
        if (builtIn)
            addedBuiltIn++;
    }

    public static void Remove(SceneAsset asset)
    {
        if (Added.GetValueOrDefault(asset.Name) == asset)
            Added.Remove(asset.Name);
    }

    /// <summary>Loads when the next frame's arrivals are handled.</summary>
    public static void Load(string name, bool additive = false)
    {
        if (CanLoad(name))
            App.Post(() => LoadNow(name, additive));
        else
            ReportMissing(name);
    }

    /// <summary>Nothing, with one line in the log, when there is no such scene.</summary>
    public static SceneLoad? LoadAsync(string name, bool additive = false)
    {
        var load = new SceneLoad(name, additive) { Asset = Added.GetValueOrDefault(name) };
        if (load.Asset == null)
        {
            if (Assets.Locate(typeof(SceneAsset), name) is not { } bundled)
            {
                ReportMissing(name);
                return null;
            }
            App.Form.Workers.Run(() =>
            {
                bundled.Prepare();
                App.Post(() => Arrive(load, bundled.Get() as SceneAsset));
            });
        }
        Loads.Add(load);
        return load;
    }

    public static bool Unload(string name)
    {
        var scene = OpenScenes.Find(scene => string.Equals(scene.Name, name, StringComparison.OrdinalIgnoreCase));
        if (scene == null)
            return false;
        Close(scene);
        if (scene == Active)
            Active = OpenScenes.LastOrDefault() ?? Start();
        return true;
    }

    public static Operation UnloadAsync(string name)
    {
        var operation = new Operation();
        App.Post(() =>
        {
            if (Unload(name))
                operation.Finish(null);
            else
                operation.Fail($"The scene \"{name}\" is not open.");
        });
        return operation;
    }

    /// <summary>Brings loads one step further; part of a frame's arrivals.</summary>
    internal static void Step()
    {
        for (int i = 0; i < Loads.Count; i++)
        {
            var load = Loads[i];
            if (load.HasEnded)
            {
                Loads.RemoveAt(i--);
                continue;
            }
            if (load.Asset == null)
                continue;
            if (load.Progress < SceneLoad.Ready)
            {
                load.Progress = load.Progress == 0 ? 0.5f : SceneLoad.Ready;
                continue;
            }
            if (!load.AllowActivation)
                continue;
            Loads.RemoveAt(i--);
            load.Finish(Make(load.Asset, load.Additive));
        }
    }

    internal static void Place(SceneObject thing, Scene scene)
    {
        App.RequireMainThread("Putting an object into a scene");
        Forget(thing);
        thing.Scene = scene;
        scene.RootList.Add(thing);
    }

    internal static void Forget(SceneObject thing)
    {
        thing.Scene?.RootList.Remove(thing);
        thing.Scene = null;
    }

    /// <summary>Ends the scenes in order of loading, then what was kept.</summary>
    internal static void CloseAll()
    {
        foreach (var load in Loads)
            load.Fail("The program ends.");
        Loads.Clear();
        foreach (var scene in OpenScenes.ToArray())
            Close(scene);
        Close(Kept);
    }

    internal static void Reset()
    {
        Added.Clear();
        OpenScenes.Clear();
        Loads.Clear();
        addedBuiltIn = 0;
        Kept = new Scene("Kept");
        Active = Start();
    }

    static void LoadNow(string name, bool additive)
    {
        if ((Added.GetValueOrDefault(name) ?? Assets.Find<SceneAsset>(name)) is { } asset)
            Make(asset, additive);
        else
            ReportMissing(name);
    }

    static void Arrive(SceneLoad load, SceneAsset? asset)
    {
        load.Asset = asset;
        if (asset == null && Loads.Remove(load))
            load.Fail($"The scene \"{load.Name}\" cannot be read.");
    }

    static void ReportMissing(string name) => EngineLog.Error($"There is no scene \"{name}\", or its bundle is not open");

    /// <summary>Objects made before the first scene is loaded need one too.</summary>
    static Scene Start()
    {
        var scene = new Scene("") { IsLoaded = true };
        OpenScenes.Add(scene);
        return scene;
    }

    static Scene Make(SceneAsset asset, bool additive)
    {
        if (!additive)
        {
            foreach (var open in OpenScenes.ToArray())
                Close(open);
        }
        var scene = new Scene(asset.Name);
        OpenScenes.Add(scene);
        var before = Active;
        Active = scene;
        foreach (var template in asset.Templates)
            ObjectCopy.Make(template, null, null, null, template.Name);
        if (additive)
            Active = before;
        scene.IsLoaded = true;
        return scene;
    }

    static void Close(Scene scene)
    {
        OpenScenes.Remove(scene);
        scene.IsLoaded = false;
        while (scene.RootList.Count > 0)
            scene.RootList[0].DestroyNow();
    }
}

/// <summary>An open scene.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name { get; } = name;
    public bool IsLoaded { get; internal set; }
    public IReadOnlyList<SceneObject> Roots => RootList;
}

/// <summary>What a scene is made of: templates that are copied when it is loaded.</summary>
public sealed class SceneAsset : EngineObject
{
    public List<SceneObject> Templates { get; } = [];
}

/// <summary>
/// A scene on its way. The progress rises to exactly 0.9f and waits there for <see cref="AllowActivation"/>; then the objects
/// are made and it is 1. Compare with <c>0.9f</c>: the double 0.9 is larger.
/// </summary>
public sealed class SceneLoad(string name, bool additive) : Operation
{
    public const float Ready = 0.9f;

    public bool AllowActivation { get; set; } = true;
    public string Name { get; } = name;
    public bool Additive { get; } = additive;

    /// <summary>Nothing is made of it any more; its completion comes with an error.</summary>
    public void Cancel() => Fail($"The scene \"{Name}\" is not wanted any more.");

    /// <summary>Missing while the scene is still being read.</summary>
    internal SceneAsset? Asset { get; set; }
}
