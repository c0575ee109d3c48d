namespace Client;

static partial class Util
{
    const float GroundSearchHeight = 10, GroundSearchLength = 10000;

    /// <summary>Back to the origin of the world or of the parent, without turn, at full size.</summary>
    public static void ResetTransform(Transform? transform, bool isPos, bool isRot, bool isScale, bool isLocal)
    {
        if (!transform.IsAlive())
            return;
        if (isPos && isLocal)
            transform.LocalPosition = Vector3.Zero;
        else if (isPos)
            transform.Position = Vector3.Zero;
        if (isRot && isLocal)
            transform.LocalEuler = Vector3.Zero;
        else if (isRot)
            transform.Rotation = Quaternion.Identity;
        if (isScale)
            transform.LocalScale = Vector3.One;
    }

    public static void ResetSceneObject(SceneObject? thing, bool isPos, bool isRot, bool isScale, bool isLocal) =>
        ResetTransform(thing.OrNull()?.Transform, isPos, isRot, isScale, isLocal);

    /// <summary>A hidden group is parked out of sight and goes on living there.</summary>
    public static void SetGoGroupActive(SceneObject group, bool isActive) =>
        group.Transform.Position = isActive ? Vector3.Zero : GameConst.inactiveGoGroupPos;

    /// <summary>Sets a unit down on the ground below or just above it, when there is any.</summary>
    public static void SetPosYFromGround(Transform transform)
    {
        var place = transform.Position;
        var start = place with { Y = place.Y + GroundSearchHeight };
        if (Physics.Ray(start, -Vector3.UnitY, GroundSearchLength, GameConst.GroundLayer, out var hit))
            transform.Position = place with { Y = hit.Point.Y };
    }
}
