namespace Client;

static partial class Util
{
    /// <summary>The object at a path "a/b" below another.</summary>
    [LuaBound]
    public static SceneObject? Child(SceneObject parent, string path) => Child(parent.Transform, path);

    [LuaBound]
    public static SceneObject? Child(Transform parent, string path) => parent.Find(path)?.Object;

    /// <summary>The object at a path below the parent of another.</summary>
    [LuaBound]
    public static SceneObject? Peer(SceneObject thing, string path) => Peer(thing.Transform, path);

    [LuaBound]
    public static SceneObject? Peer(Transform transform, string path) =>
        (transform.Parent ?? throw new ArgumentException($"\"{transform.Name}\" has no parent to look below.")).Find(path)?.Object;

    /// <summary>By path, or else the first one with the name, however deep; nothing when there is none.</summary>
    [LuaBound]
    public static Transform? FindChild(SceneObject? parent, string name, bool includeInactive) => GameUtil.FindChild(parent, name, includeInactive);

    [LuaBound]
    public static Transform? FindChild(Transform? parent, string name, bool includeInactive) => GameUtil.FindChild(parent, name, includeInactive);

    /// <summary>Only its own children, or, with the inactive ones, everything from the object itself downwards.</summary>
    /// <param name="includeInactive">Counts the whole subtree with the transform itself; otherwise only its direct children.</param>
    [LuaBound]
    public static int ChildCount(Transform transform, bool includeInactive) =>
        includeInactive ? transform.Walk(inactive: true).Count() : transform.ChildCount;

    /// <summary>Ends everything below an object.</summary>
    [LuaBound]
    public static void ClearChild(Transform? transform)
    {
        for (int i = transform.OrNull()?.ChildCount - 1 ?? -1; i >= 0; i--)
            transform!.Child(i).Object.DestroyLater();
    }

    /// <summary>Adds a component in place of all others of its type.</summary>
    public static T? Add<T>(SceneObject? thing) where T : Component, new()
    {
        if (!thing.IsAlive())
            return null;
        foreach (var component in thing.All<T>())
            component.DestroyLater();
        return thing.Add<T>();
    }

    public static T? Add<T>(Transform? transform) where T : Component, new() => Add<T>(transform.OrNull()?.Object);

    public static T? Get<T>(SceneObject? parent, string path) where T : Component => Get<T>(parent.OrNull()?.Transform, path);

    public static T? Get<T>(Transform? parent, string path) where T : Component => parent.OrNull()?.Find(path)?.Object.Get<T>();

    public static T? Get<T>(Component parent, string path) where T : Component => Child(parent.Transform, path)!.Get<T>();

    /// <summary>Adds a component by the name of its class; nothing for an unknown one.</summary>
    /// <param name="className">A component that content may name.</param>
    [LuaBound]
    public static Component? AddCompent(SceneObject? thing, string? className) =>
        thing.IsAlive() && !string.IsNullOrEmpty(className) ? thing.Add(className) : null;
}
