namespace Client;

/// <summary>People who walk together would have their names over each other. They stand in rows instead; whose name came first stays.</summary>
static class NameRows
{
    const int Most = 8;
    const float RiseSpeed = 120, Gap = 8;

    /// <summary>How much of their size two names need: letters do not fill their rows.</summary>
    static readonly Vector2 Need = new(1.06f, 0.85f);

    static readonly List<(Vector2 Middle, Vector2 Size)> Names = [];
    static int frame;

    static NameRows() => App.OnReset(() => frame = 0);

    /// <summary>How much higher a name hangs now than it would alone. It glides there.</summary>
    /// <param name="middle">Where the name would be, on the screen as the interface measures it.</param>
    /// <param name="risen">What this has told last.</param>
    public static float Rise(Vector2 middle, Vector2 size, float risen)
    {
        if (frame != Clock.Frame)
        {
            frame = Clock.Frame;
            Names.Clear();
        }
        var screen = Stage.Current.Root.Size;
        if (middle.X < 0 || middle.Y < 0 || middle.X > screen.X || middle.Y > screen.Y)
            return 0;
        int row = 0;
        while (row < Most && IsTaken(middle - new Vector2(0, row * size.Y), size, isComingDown: row * size.Y < risen))
            row++;
        float goal = row < Most ? row * size.Y : 0;
        Names.Add((middle - new Vector2(0, goal), size));
        return Maths.Towards(risen, goal, RiseSpeed * Clock.RealDelta);
    }

    /// <summary>A name comes down only where there is room to spare, or it would go up and down.</summary>
    static bool IsTaken(Vector2 middle, Vector2 size, bool isComingDown)
    {
        foreach (var (other, otherSize) in Names)
        {
            var apart = Vector2.Abs(middle - other);
            var room = (size + otherSize) / 2 * Need + new Vector2(isComingDown ? Gap : 0);
            if (apart.X < room.X && apart.Y < room.Y)
                return true;
        }
        return false;
    }
}
