using Engine.Lua;

namespace Engine;

/// <summary>The movements of a figure of flat parts, as a ".data" file describes them.</summary>
[InContent]
public sealed class FlatFigure : DataAsset
{
    public List<FlatMovement> Movements = [];

    public FlatMovement? Find(string name) => Movements.Find(movement => movement.Name == name);
}

public sealed class FlatMovement
{
    [InContent(Name = "called")] public string Name = "";
    public float Seconds = 1;

    /// <summary>How often it runs unless somebody says otherwise; 0 for ever.</summary>
    public int Times;

    /// <summary>In any order.</summary>
    public List<FlatKey> Keys = [];
}

/// <summary>Where a part is at a time. Between two keys it goes smoothly; a part without keys stays.</summary>
public sealed class FlatKey
{
    public string Part = "";
    public float Time, Turn;
    public Vector2 Place;
    public Vector2 Size = Vector2.One;
}

/// <summary>Moves a figure of flat parts: the direct children of its object, by their names.</summary>
[InContent, LuaBound]
public sealed class FlatRig : Component
{
    static readonly HookRun Steps = new(static _ => 0, static rig => ((FlatRig)rig).Step());

    /// <summary>The keys of each part in their order, worked out once for all rigs of a figure.</summary>
    static readonly Dictionary<(string Figure, string Movement), Dictionary<string, FlatKey[]>> Prepared = [];

    /// <summary>Whose movements it plays; the parts stand below it already.</summary>
    public FlatFigure? Figure;

    /// <summary>Scale of its time.</summary>
    public float Speed = 1;

    public bool FlipX, FlipY;

    FlatMovement? movement;
    Dictionary<string, FlatKey[]> tracks = [];
    float time;
    int left;

    /// <summary>A movement has run as often as it was asked to.</summary>
    public event Action<string>? Completed;

    /// <summary>Figures whose movements are kept ready.</summary>
    public static IEnumerable<string> Cached => Prepared.Keys.Select(key => key.Figure).Distinct();

    /// <summary>Lets go of what is kept for a figure, or for all.</summary>
    public static void Forget(string? figure = null)
    {
        foreach (var key in Prepared.Keys.Where(key => figure == null || key.Figure == figure).ToArray())
            Prepared.Remove(key);
    }

    internal static void RunAll() => Steps.Run();

    internal static void Reset()
    {
        Steps.Clear();
        Prepared.Clear();
    }

    /// <param name="times">−1 for as often as the figure says, 0 for ever.</param>
    public void Play(string name, int times)
    {
        if (Figure?.Find(name) is not { } found)
        {
            EngineLog.Warning($"\"{Name}\" has no movement \"{name}\"", this);
            return;
        }
        (movement, time, left) = (found, 0, times < 0 ? found.Times : times);
        if (!Prepared.TryGetValue((Figure.Name, name), out var ready))
        {
            ready = found.Keys.GroupBy(key => key.Part).ToDictionary(keys => keys.Key, keys => keys.OrderBy(key => key.Time).ToArray());
            Prepared[(Figure.Name, name)] = ready;
        }
        tracks = ready;
        Show();
    }

    /// <summary>It stays as it is.</summary>
    public void Stop(string name)
    {
        if (movement?.Name == name)
            movement = null;
    }

    /// <summary>Has no movements from now on.</summary>
    public void Clear() => (Figure, movement, tracks) = (null, null, []);

    /// <summary>From 0, not to be seen, to 1.</summary>
    public void SetAlpha(float alpha)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).Object.Get<MeshView>() is { } view)
                (view.Overrides ??= new Overrides()).Set("_Color", new Colour(1, 1, 1, alpha));
        }
    }

    protected override void OnEnabled() => Steps.Add(this);

    void Step()
    {
        if (movement == null)
            return;
        time += Clock.Delta * Speed;
        int runs = (int)(time / MathF.Max(movement.Seconds, 0.01f));
        bool hasEnded = left > 0 && runs >= left;
        if (hasEnded)
            time = movement.Seconds;
        else if (runs > 0)
            (time, left) = (time - runs * movement.Seconds, left > 0 ? left - runs : 0);
        Show();
        if (!hasEnded)
            return;
        movement = null;
        Completed?.Invoke("complete");
    }

    void Show()
    {
        Transform.LocalScale = Vector3.Abs(Transform.LocalScale) * new Vector3(FlipX ? -1 : 1, FlipY ? -1 : 1, 1);
        for (int i = 0; i < Transform.ChildCount; i++)
        {
            var part = Transform.Child(i);
            if (!tracks.TryGetValue(part.Name, out var keys))
                continue;
            int next = 0;
            while (next < keys.Length && keys[next].Time <= time)
                next++;
            var (from, to) = (keys[Math.Max(next - 1, 0)], keys[Math.Min(next, keys.Length - 1)]);
            float length = to.Time - from.Time, s = length > 0 ? (time - from.Time) / length : 0, part01 = s * s * (3 - 2 * s);
            part.LocalPosition = new Vector3(Vector2.Lerp(from.Place, to.Place, part01), part.LocalPosition.Z);
            part.LocalScale = new Vector3(Vector2.Lerp(from.Size, to.Size, part01), 1);
            part.LocalEuler = new Vector3(0, 0, Maths.Blend(from.Turn, to.Turn, part01));
        }
    }
}
