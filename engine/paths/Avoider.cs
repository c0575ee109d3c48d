namespace Engine;

/// <summary>Steers a unit towards a point and round the others that steer themselves. It only says how far to move; the unit moves itself.</summary>
[InContent]
public sealed class Avoider : Component
{
    /// <summary>How far ahead, in radii, the others are seen.</summary>
    const float Sight = 4;

    static readonly List<Avoider> All = [];

    public float Radius = 0.5f;

    /// <summary>Moves in the x-y plane instead of over the ground.</summary>
    public bool IsUpright;

    Vector3 target;
    float desiredSpeed, topSpeed;

    /// <summary>The direction that stands on the plane of movement.</summary>
    public Vector3 Up => IsUpright ? -Vector3.UnitZ : Vector3.UnitY;

    public void SetTarget(Vector3 target, float desiredSpeed, float topSpeed) =>
        (this.target, this.desiredSpeed, this.topSpeed) = (target, desiredSpeed, topSpeed);

    /// <summary>A point as it lies in the plane, and its height above it.</summary>
    public Vector2 ToPlane(Vector3 point, out float height)
    {
        height = IsUpright ? point.Z : point.Y;
        return new Vector2(point.X, IsUpright ? point.Y : point.Z);
    }

    public Vector3 ToWorld(Vector2 point, float height = 0) =>
        IsUpright ? new Vector3(point.X, point.Y, height) : new Vector3(point.X, height, point.Y);

    /// <summary>How far to move within a time, starting from a place. Never beyond the target.</summary>
    public Vector3 MovementOf(Vector3 position, float seconds)
    {
        var place = ToPlane(position, out _);
        var way = ToPlane(target, out _) - place;
        float left = way.Length();
        if (left < 1e-4f || seconds <= 0)
            return Vector3.Zero;
        var ahead = way / left;
        var velocity = ahead * MathF.Min(desiredSpeed, left / seconds);
        foreach (var other in All)
        {
            var apart = place - ToPlane(other.Transform.Position, out _);
            float distance = MathF.Max(apart.Length(), 1e-3f), room = (Radius + other.Radius) * Sight;
            if (other == this || distance > room || Vector2.Dot(apart, ahead) > Radius)
                continue;
            // away from the other, and always to the same side, so that two who meet don't dodge each other for ever
            float urge = 1 - distance / room;
            velocity += (apart / distance * urge * urge + new Vector2(ahead.Y, -ahead.X) * urge) * topSpeed;
        }
        float speed = velocity.Length();
        return ToWorld(speed > topSpeed ? velocity / speed * topSpeed * seconds : velocity * seconds);
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);
}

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
