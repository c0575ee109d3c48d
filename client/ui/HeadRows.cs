namespace Client;

/// <summary>
/// What hangs over people who stand together would cover each other. It hangs in rows instead: what came first stays, and what
/// belongs to a place, like the sign of a house, never moves.
/// </summary>
sealed class HeadRows
{
    const float RiseSpeed = 120, Gap = 8;

    public static readonly HeadRows Names = new(8, new Vector2(1.06f, 0.85f)), Bubbles = new(3, Vector2.One);

    readonly int most;
    readonly Vector2 need;    // the share of their size that two of them take: letters do not fill their rows
    readonly List<(Vector2 Middle, Vector2 Size)> taken = [];
    List<(Vector2 Middle, Vector2 Size)> signs = [], signsToCome = [];
    int frame;

    HeadRows(int most, Vector2 need)
    {
        (this.most, this.need) = (most, need);
        App.OnReset(() => frame = 0);
    }

    public void Keep(UIComponent view, UIElement sign)
    {
        var size = sign.Size * view.Scale;
        Keep(new Vector2(view.X, view.Y) + new Vector2(sign.X, sign.Y) * view.Scale + size / 2, size);
    }

    /// <summary>Something that stays where it is. Each frame it says so again, and the next one knows it.</summary>
    public void Keep(Vector2 middle, Vector2 size)
    {
        BeginFrame();
        signsToCome.Add((middle, size));
    }

    /// <summary>How much higher something hangs now than it would alone. It glides there.</summary>
    /// <param name="middle">Where it would be, on the screen as the interface measures it.</param>
    /// <param name="risen">What this has told last.</param>
    public float Rise(Vector2 middle, Vector2 size, float risen)
    {
        BeginFrame();
        var screen = Stage.Current.Root.Size;
        if (middle.X < 0 || middle.Y < 0 || middle.X > screen.X || middle.Y > screen.Y)
            return 0;
        int row = 0;
        while (row < most && IsTaken(middle - new Vector2(0, row * size.Y), size, isComingDown: row * size.Y < risen))
            row++;
        float goal = row < most ? row * size.Y : 0;
        taken.Add((middle - new Vector2(0, goal), size));
        return Maths.Towards(risen, goal, RiseSpeed * Clock.RealDelta);
    }

    void BeginFrame()
    {
        if (frame == Clock.Frame)
            return;
        frame = Clock.Frame;
        (signs, signsToCome) = (signsToCome, signs);
        signsToCome.Clear();
        taken.Clear();
    }

    bool IsTaken(Vector2 middle, Vector2 size, bool isComingDown) =>
        IsTaken(signs, middle, size, isComingDown) || IsTaken(taken, middle, size, isComingDown);

    /// <summary>It comes down only where there is room to spare, or it would go up and down.</summary>
    bool IsTaken(List<(Vector2 Middle, Vector2 Size)> others, Vector2 middle, Vector2 size, bool isComingDown)
    {
        foreach (var (other, otherSize) in others)
        {
            var apart = Vector2.Abs(middle - other);
            var room = (size + otherSize) / 2 * need + new Vector2(isComingDown ? Gap : 0);
            if (apart.X < room.X && apart.Y < room.Y)
                return true;
        }
        return false;
    }
}
