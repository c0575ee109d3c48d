namespace Engine;

/// <summary>
/// Something that walkers go round: the ground below its collider is closed while it is enabled. Whoever wants to go inside
/// gets to its front, where houses have their door.
/// </summary>
[InContent]
public sealed class DynamicObstacle : Component
{
    internal static readonly List<DynamicObstacle> All = [];

    /// <summary>How far from the wall one stands before the door.</summary>
    const float BeforeDoor = 1;

    float sinceCheck;

    /// <summary>How far it may move before the ground is closed anew.</summary>
    public float UpdateError = 0.1f;

    /// <summary>Seconds between two looks at whether it has moved; 0 looks in each frame.</summary>
    public float CheckTime;

    /// <summary>What it closes at present.</summary>
    public Bounds? Closed
    {
        get;
        private set
        {
            if (field == value)
                return;
            var ground = PathSystem.Active?.Graph;
            ground?.Close(field, -1);
            ground?.Close(value, 1);
            field = value;
        }
    }

    /// <summary>Closes the ground where it stands now, if it has moved far enough.</summary>
    public void Apply()
    {
        if (Object.Get<Collider>() is not { } collider || !IsOn)
            return;
        var bounds = collider.WorldBounds;
        if (Closed is not { } closed || Vector3.Distance(closed.Centre, bounds.Centre) > UpdateError || closed.Size != bounds.Size)
            Closed = bounds;
    }

    /// <summary>Closes the ground where it stands, whether it has moved or not.</summary>
    public void UpdateNow() => Closed = IsOn ? Object.Get<Collider>()?.WorldBounds : null;

    /// <summary>The place before the front of what stands there; the place itself when nothing does.</summary>
    internal static Vector3 Outside(Vector3 place)
    {
        foreach (var obstacle in All)
        {
            if (obstacle.Closed is not { } closed || !closed.Contains(place with { Y = closed.Centre.Y }))
                continue;
            Vector3 front = (obstacle.Transform.Forward with { Y = 0 }).Unit(), half = closed.Size / 2;
            float wall = MathF.Min(half.X / MathF.Max(MathF.Abs(front.X), 1e-3f), half.Z / MathF.Max(MathF.Abs(front.Z), 1e-3f));
            return (closed.Centre + front * (wall + BeforeDoor)) with { Y = place.Y };
        }
        return place;
    }

    protected override void OnFrame()
    {
        sinceCheck += Clock.Delta;
        if (sinceCheck < CheckTime)
            return;
        sinceCheck = 0;
        Apply();
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled()
    {
        Closed = null;
        All.Remove(this);
    }
}
