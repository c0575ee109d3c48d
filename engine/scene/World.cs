namespace Engine;

/// <summary>
/// Finds active objects in all open scenes: kept ones first, then scene by scene in order of loading, depth first. So a
/// name always means the same object, however often its scene is loaded again.
/// </summary>
[LuaBound]
public static class World
{
    /// <summary>By name, or by a path "a/b" from a root object.</summary>
    [LuaBound] public static SceneObject? Find(string name)
    {
        if (name.Contains('/'))
        {
            int slash = name.IndexOf('/', name[0] == '/' ? 1 : 0);
            return Roots().Where(root => root.ActiveInScene && root.Name == name[..slash].TrimStart('/'))
                .Select(root => root.Transform.Find(name[(slash + 1)..])?.Object).FirstOrDefault(found => found?.ActiveInScene == true);
        }
        return Search(name, static (thing, name) => thing.Name == name);
    }

    [LuaBound] public static SceneObject? FindTag(string tag) => Search(tag, static (thing, tag) => thing.Tag == tag);

    [LuaBound] public static List<SceneObject> AllTagged(string tag)
    {
        var found = new List<SceneObject>();
        foreach (var root in Scenes.Kept.RootList)
            Collect(root, tag, found);
        for (int i = 0; i < Scenes.Open.Count; i++)
        {
            foreach (var root in Scenes.Open[i].RootList)
                Collect(root, tag, found);
        }
        return found;
    }

    public static T? First<T>() where T : class =>
        Objects().Select(thing => thing.Get<T>()).FirstOrDefault(found => found != null);

    public static List<T> All<T>() where T : class => [.. Objects().SelectMany(thing => thing.Components.OfType<T>())];

    /// <summary>Calls a marked method on the components of a named object when the next frame's arrivals are handled.</summary>
    public static void Send(string objectName, string method, string text) => App.Post(() =>
    {
        if (Find(objectName) is { } thing)
            thing.Send(method, text, required: true);
        else
            EngineLog.Error($"There is no object \"{objectName}\" to receive \"{method}\"");
    });

    public static IEnumerable<SceneObject> Objects() =>
        Roots().Where(root => root.Active).SelectMany(root => root.Transform.Walk(inactive: false)).Select(transform => transform.Object);

    static IEnumerable<SceneObject> Roots() => Scenes.Kept.RootList.Concat(Scenes.Open.SelectMany(scene => scene.RootList));

    static SceneObject? Search(string wanted, Func<SceneObject, string, bool> fits)
    {
        var found = Search(Scenes.Kept.RootList, wanted, fits);
        for (int i = 0; i < Scenes.Open.Count; i++)
            found ??= Search(Scenes.Open[i].RootList, wanted, fits);
        return found;
    }

    static SceneObject? Search(List<SceneObject> roots, string wanted, Func<SceneObject, string, bool> fits)
    {
        foreach (var root in roots)
        {
            if (Search(root, wanted, fits) is { } found)
                return found;
        }
        return null;
    }

    static void Collect(SceneObject at, string tag, List<SceneObject> found)
    {
        if (!at.Active)
            return;
        if (at.Tag == tag)
            found.Add(at);
        foreach (var child in at.Transform.Children)
            Collect(child.Object, tag, found);
    }

    static SceneObject? Search(SceneObject at, string wanted, Func<SceneObject, string, bool> fits)
    {
        if (!at.Active)
            return null;
        if (fits(at, wanted))
            return at;
        foreach (var child in at.Transform.Children)
        {
            if (Search(child.Object, wanted, fits) is { } found)
                return found;
        }
        return null;
    }
}
