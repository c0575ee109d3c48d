namespace Client;

/// <summary>
/// Who stands, walks and runs about. Those on their way go round the others, a little to the side and never off the ground
/// that is open to them, and nobody stops where another one stands.
/// </summary>
static class Passers
{
    /// <summary>From the middle of one to the middle of the other.</summary>
    public const float Room = 1;

    const float Sight = 2.2f, Beside = 0.3f, MostAside = 0.9f, MostHeight = 1.5f, Covered = 0.05f, Width = 0.5f;

    /// <summary>Turns from straight away, the smallest first.</summary>
    static readonly float[] Sides = [0, 0.7f, -0.7f, 1.4f, -1.4f];

    /// <summary>People are looked up by the square of the ground that they stand on, as wide as one looks.</summary>
    const int Squares = 1024;

    static readonly List<(Transform Walker, Transform Model)> People = [];
    static readonly List<(Transform Walker, Vector3 Place, int Next)> seen = [];
    static readonly List<int> around = [];
    static readonly int[] first = new int[Squares];
    static int frame;

    static Passers() => App.OnReset(Forget);

    /// <summary>Somebody who takes up room, until his model goes. Out of sight he is in nobody's way.</summary>
    /// <param name="walker">What is moved when he walks.</param>
    public static void Add(Transform walker, Transform model)
    {
        if (!People.Contains((walker, model)))
            People.Add((walker, model));
    }

    /// <summary>All have left.</summary>
    public static void Forget()
    {
        People.Clear();
        seen.Clear();
        frame = 0;
    }

    /// <summary>The direction in which somebody avoids the others on his way.</summary>
    /// <param name="ahead">Where he wants to go, level and of length 1.</param>
    /// <returns>The same direction while nobody is in the way, or there is no room beside him.</returns>
    public static Vector3 GoRound(Transform walker, Vector3 place, Vector3 ahead)
    {
        var right = new Vector3(ahead.Z, 0, -ahead.X);
        float aside = 0;
        foreach (int other in Around(walker, place))
        {
            var apart = seen[other].Place - place;
            float before = Vector3.Dot(apart, ahead), across = Vector3.Dot(apart, right);
            if (before is < -Beside or > Sight || MathF.Abs(across) > Room)
                continue;
            float urge = (1 - MathF.Abs(across) / Room) * (1 - MathF.Max(before, 0) / Sight);
            // who meets passes on the right; of two who go the same way, one behind the other, each takes a side of his own
            bool isLeft = MathF.Abs(across) > Covered ? across > 0
                : Vector3.Dot(seen[other].Walker.Forward, ahead) > 0 && seen[other].Walker.Object.InstanceId > walker.Object.InstanceId;
            aside += isLeft ? -urge : urge;
        }
        if (aside == 0)
            return ahead;
        var round = Vector3.Normalize(ahead + right * Math.Clamp(aside, -MostAside, MostAside));
        return PathSystem.Active?.Graph?.IsOpenBetween(place, place + round * Room) == true ? round : ahead;
    }

    /// <summary>Whether somebody stands at a goal and has been reached by one who wants to go there.</summary>
    public static bool IsTaken(Transform walker, Vector3 place, Vector3 goal)
    {
        if (Vector3.DistanceSquared(place, goal) > Room * Room * 4)
            return false;
        foreach (int other in Around(walker, place))
        {
            if (Vector3.Distance(seen[other].Place, place) < Room && Vector3.Distance(seen[other].Place, goal) < Room)
                return true;
        }
        return false;
    }

    /// <summary>Where somebody makes room who has come so close to another one that they would stand in each other; nothing when all is well.</summary>
    public static Vector3? StepAside(Transform walker)
    {
        var place = walker.Position;
        var away = Vector3.Zero;
        foreach (int other in Around(walker, place))
        {
            var apart = (place - seen[other].Place) with { Y = 0 };
            if (apart.Length() > Width)
                continue;
            // of two at the same point each takes a side of his own
            away = apart.Length() > Covered ? Vector3.Normalize(apart)
                : seen[other].Walker.Object.InstanceId > walker.Object.InstanceId ? walker.Right : -walker.Right;
            break;
        }
        for (int turn = 0; turn < 5 && away != Vector3.Zero; turn++)
        {
            var free = place + Vector3.Transform(away, Quaternion.CreateFromAxisAngle(Vector3.UnitY, Sides[turn])) * Room;
            if (PathSystem.Active?.Graph?.IsOpenBetween(place, free) == true && !IsTaken(walker, free, free))
                return free;
        }
        return null;
    }

    static List<int> Around(Transform walker, Vector3 place)
    {
        if (frame != Clock.Frame)
            LookAround();
        around.Clear();
        var (column, row) = SquareOf(place);
        for (int square = 0; square < 9; square++)
        {
            for (int i = first[NumberOf(column + square % 3 - 1, row + square / 3 - 1)]; i >= 0; i = seen[i].Next)
            {
                if (MathF.Abs(seen[i].Place.Y - place.Y) < MostHeight && seen[i].Walker != walker)
                    around.Add(i);
            }
        }
        return around;
    }

    static void LookAround()
    {
        frame = Clock.Frame;
        People.RemoveAll(static person => !person.Model.IsAlive());
        Array.Fill(first, -1);
        seen.Clear();
        foreach (var (walker, model) in People)
        {
            // a model that nobody sees waits far away
            if (!model.Object.ActiveInScene || model.LocalPosition == GameConst.preSpawnPos)
                continue;
            var place = walker.Position;
            var (column, row) = SquareOf(place);
            ref int last = ref first[NumberOf(column, row)];
            seen.Add((walker, place, last));
            last = seen.Count - 1;
        }
    }

    static (int Column, int Row) SquareOf(Vector3 place) => ((int)MathF.Floor(place.X / Sight), (int)MathF.Floor(place.Z / Sight));

    static int NumberOf(int column, int row) => (column * 31 + row) & (Squares - 1);
}
