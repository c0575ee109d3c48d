namespace Engine;

/// <summary>Where a joint is, as seen from its parent.</summary>
public readonly record struct JointPlace(Vector3 Position, Quaternion Rotation)
{
    /// <summary>The straight blend of rotations: close enough for near poses and much cheaper than the spherical one.</summary>
    public static JointPlace Blend(in JointPlace from, in JointPlace to, float part) =>
        new(Vector3.Lerp(from.Position, to.Position, part), Quaternion.Lerp(from.Rotation, to.Rotation, part));
}
