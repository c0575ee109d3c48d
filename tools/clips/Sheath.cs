namespace Tools;

/// <summary>
/// Where the sword is: in the right hand, or in its sheath on the back. It has a joint of its own below the chest, which at
/// rest lies where the hand does.
/// </summary>
static class Sheath
{
    /// <summary>The grip as seen from the hand's joint, and where the blade points when the arm hangs.</summary>
    public static readonly Vector3 Grip = new(0, -0.05f, 0), Blade = Vector3.Normalize(new Vector3(0, -0.35f, 1));

    /// <summary>The grip of the sheathed sword, behind the right shoulder, and where the blade points then.</summary>
    public static readonly Vector3 GripOnBack = new(-0.25f, 1.17f, -0.165f), BladeOnBack = Vector3.Normalize(new Vector3(0.6f, -0.8f, -0.03f));

    public static JointPlace OnBack { get; } = PlaceOnBack();

    /// <summary>As the hand holds it in this posture.</summary>
    public static JointPlace InHand(JointPlace[] joints)
    {
        var place = joints[(int)Joint.ArmRight];
        foreach (var joint in new[] { Joint.ForearmRight, Joint.HandRight })
        {
            var next = joints[(int)joint];
            place = new JointPlace(place.Position + Vector3.Transform(next.Position, place.Rotation), place.Rotation * next.Rotation);
        }
        return place;
    }

    static JointPlace PlaceOnBack()
    {
        // the guard lies flat on the back
        var turn = Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(
            Matrix4x4.Transpose(Frame(Blade, Vector3.UnitX)) * Frame(BladeOnBack, new Vector3(0.8f, 0.6f, 0))));
        return new JointPlace(GripOnBack - Vector3.Transform(Grip, turn) - Skeleton.PlaceOf(Joint.Chest), turn);
    }

    /// <summary>A rotation whose rows are the blade, the guard, and what is square to both.</summary>
    static Matrix4x4 Frame(Vector3 blade, Vector3 guard)
    {
        var side = Vector3.Normalize(Vector3.Cross(blade, guard));
        guard = Vector3.Cross(side, blade);
        return new Matrix4x4(blade.X, blade.Y, blade.Z, 0, guard.X, guard.Y, guard.Z, 0, side.X, side.Y, side.Z, 0, 0, 0, 0, 1);
    }
}
