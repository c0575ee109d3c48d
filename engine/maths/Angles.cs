namespace Engine;

/// <summary>Angles in degrees: pitch (x, positive looks down), yaw (y, positive turns +z towards +x), roll (z).</summary>
[LuaBound]
public static class Angles
{
    const float WholeWithin = 0.001f;

    [LuaBound] public static Quaternion ToRotation(Vector3 angles)
    {
        var radians = angles * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>Rounding errors would make the whole degrees that callers compare or cut to integers wrong by one, so they are put right.</summary>
    [LuaBound] public static Vector3 FromRotation(Quaternion rotation)
    {
        var (x, y, z, w) = (rotation.X, rotation.Y, rotation.Z, rotation.W);
        float sine = Math.Clamp(2 * (w * x - y * z), -1, 1);
        float pitch = MathF.Asin(sine), yaw, roll;
        if (MathF.Abs(sine) > 0.999999f)
        {
            // looking straight up or down, yaw and roll are one turn: all of it counts as yaw
            (yaw, roll) = (MathF.Atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z)), 0);
        }
        else
        {
            yaw = MathF.Atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y));
            roll = MathF.Atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
        }
        var degrees = new Vector3(pitch, yaw, roll) * (180 / MathF.PI);
        return Wrap(new Vector3(Tidy(degrees.X), Tidy(degrees.Y), Tidy(degrees.Z)));
    }

    /// <summary>Brings each angle into 0 ≤ a &lt; 360.</summary>
    [LuaBound] public static Vector3 Wrap(Vector3 angles) => new(Wrap(angles.X), Wrap(angles.Y), Wrap(angles.Z));

    [LuaBound] public static float Wrap(float angle)
    {
        if (angle is >= 0 and < 360)
            return angle;
        angle %= 360;
        if (angle < 0)
            angle += 360;
        return angle >= 360 ? 0 : angle + 0f;
    }

    /// <summary>The short way from one angle to another, from −180 to 180.</summary>
    [LuaBound] public static float Difference(float from, float to)
    {
        float difference = Wrap(to - from);
        return difference > 180 ? difference - 360 : difference;
    }

    [LuaBound] public static float Blend(float from, float to, float part) => from + Difference(from, to) * Math.Clamp(part, 0, 1);

    /// <summary>Turns towards an angle by at most <paramref name="step"/>, without overshoot.</summary>
    [LuaBound] public static float Towards(float from, float to, float step)
    {
        float difference = Difference(from, to);
        return MathF.Abs(difference) <= step ? to : from + MathF.CopySign(step, difference);
    }

    [LuaBound] public static float Between(Vector3 a, Vector3 b)
    {
        float lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * (180 / MathF.PI);
    }

    [LuaBound] public static float Between(Quaternion a, Quaternion b)
    {
        float dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * (180 / MathF.PI);
    }

    static float Tidy(float degrees)
    {
        float whole = MathF.Round(degrees);
        return MathF.Abs(degrees - whole) <= WholeWithin ? whole : degrees;
    }
}
