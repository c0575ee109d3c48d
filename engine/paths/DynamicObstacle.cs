namespace Engine;

/// <summary>Something that walkers go round: the ground below its collider is closed while it is enabled.</summary>
[InContent]
public sealed class DynamicObstacle : Component
{
    internal static readonly List<DynamicObstacle> All = [];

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
