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
