namespace Client;

/// <summary>
/// One step of somebody on the way to a waypoint, never past it. People stay upright on a slope and turn like people: fast,
/// but not from one frame to the next.
/// </summary>
static class PathWalk
{
    /// <summary>Degrees a second.</summary>
    const float FastestTurn = 480;

    /// <summary>The part of a turn that is done in a second, at most: the last degrees take longest.</summary>
    const float Eagerness = 12;

    const float Nothing = 1e-4f;

    /// <summary>Between two points of a way the ground may rise and fall a little.</summary>
    const float MostDifference = 0.5f;

    /// <summary>Goes where it faces, and slower the more it still has to turn, so that nobody walks sideways or circles round a point.</summary>
    /// <param name="turning">The part of a turn that is done in a second.</param>
    /// <param name="isAside">It goes round somebody, and may pass the point at a distance.</param>
    /// <returns>How far the point is away afterwards.</returns>
    public static float GoForward(Transform unit, Vector3 point, float speed, float turning, out bool isAside)
    {
        isAside = false;
        var place = unit.Position;
        var way = point - place;
        float flat = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        if (flat < Nothing)
            return GoStraight(unit, point, speed, turning);
        var straight = new Vector3(way.X / flat, 0, way.Z / flat);
        var round = Passers.GoRound(unit, place, straight);
        isAside = round != straight;
        float left = Turn(unit, round, turning, out float heading);
        // where the way that it faces comes closest to the point, it has to turn first
        float ahead = MathF.Max(MathF.Cos(left), 0), step = MathF.Min(speed * Clock.Delta * flat / way.Length(), flat) * ahead;
        var (sin, cos) = MathF.SinCos(heading);
        place += new Vector3(sin * step, way.Y * step / flat, cos * step);
        if (PathSystem.Active?.Graph?.GroundAt(place) is { } ground && MathF.Abs(ground - place.Y) < MostDifference)
            place.Y = ground;
        unit.Position = place;
        return Vector3.Distance(place, point);
    }

    /// <summary>Goes straight at the point while it turns.</summary>
    /// <inheritdoc cref="GoForward"/>
    public static float GoStraight(Transform unit, Vector3 point, float speed, float turning)
    {
        var way = point - unit.Position;
        if (MathF.Abs(way.X) + MathF.Abs(way.Z) > Nothing)
            Turn(unit, way, turning, out _);
        var place = Maths.Towards(unit.Position, point, speed * Clock.Delta);
        unit.Position = place;
        return Vector3.Distance(place, point);
    }

    /// <summary>Turns the unit about its vertical axis and tells what is left to turn, in radians.</summary>
    static float Turn(Transform unit, Vector3 way, float turning, out float heading)
    {
        var forward = unit.Forward;
        heading = MathF.Atan2(forward.X, forward.Z);
        float whole = MathF.IEEERemainder(MathF.Atan2(way.X, way.Z) - heading, MathF.Tau);
        float most = FastestTurn * (MathF.PI / 180) * Clock.Delta;
        float turn = Math.Clamp(whole * (1 - MathF.Exp(-MathF.Min(turning, Eagerness) * Clock.Delta)), -most, most);
        heading += turn;
        unit.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
        return whole - turn;
    }
}
