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

    /// <summary>The first with this tag, or nothing.</summary>
    [LuaBound] public static SceneObject? FindTag(string tag) => Search(tag, static (thing, tag) => thing.Tag == tag);

    /// <summary>Those with this tag.</summary>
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

/// <summary>Names and numbers of the layers, which come with the content.</summary>
public static class Layers
{
    static readonly Dictionary<string, int> Numbers = new() { ["Default"] = 0 };

    public static void Set(string name, int number) => Numbers[name] = number is >= 0 and < 32
        ? number
        : throw new ArgumentOutOfRangeException(nameof(number), $"Layer {name} has the number {number}; 0 to 31 are possible.");

    /// <summary>Reads lines such as <c>layer Ground 8</c>.</summary>
    public static void Read(string text, SourceValues values)
    {
        foreach (var line in SourceText.Read(text, values))
        {
            if (line.Kind != "layer" || line.Plain.Count != 2 || values.Whole(line.Plain[1]) is not (>= 0 and < 32 and int number))
                values.Report(line.Line, "here stands \"layer NAME NUMBER\", the number from 0 to 31");
            else
                Set(line.Plain[0].Value, number);
        }
    }

    /// <summary>−1 for a name that does not exist.</summary>
    public static int Number(string name) => Numbers.GetValueOrDefault(name, -1);

    public static string? NameOf(int number) => Numbers.FirstOrDefault(layer => layer.Value == number).Key;

    /// <summary>The bits of the layers; a missing one has none.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            if (Numbers.TryGetValue(name, out int number))
                mask |= 1 << number;
        }
        return mask;
    }

    internal static void Reset()
    {
        Numbers.Clear();
        Numbers["Default"] = 0;
    }
}

/// <summary>What is marked for destruction at the end of a frame.</summary>
static class Destruction
{
    static readonly List<(EngineObject Object, double Due)> Marked = [];

    public static void Add(EngineObject thing, float after) => Marked.Add((thing, Clock.ExactNow + after));

    public static void Run()
    {
        // hooks that run meanwhile may mark more, which is for the next frame
        int count = Marked.Count, kept = 0;
        for (int i = 0; i < count && i < Marked.Count; i++)
        {
            var mark = Marked[i];
            if (mark.Due <= Clock.ExactNow + 1e-6)
                mark.Object.DestroyNow();
            else
                Marked[kept++] = mark;
        }
        count = Math.Min(count, Marked.Count);
        Marked.RemoveRange(kept, count - kept);
    }

    public static void Reset() => Marked.Clear();
}
