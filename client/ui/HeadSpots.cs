namespace Client;

/// <summary>
/// In a fight people stand so close that their names would cover each other, and whoever they fight. There a name leaves its
/// place high over the head for one at its owner's side or feet, as long as that covers less.
/// </summary>
static class HeadSpots
{
    /// <summary>Over the head as everywhere else.</summary>
    public const int Usual = 0;

    /// <summary>Each name looks round once in so many frames. In each of them it would never rest.</summary>
    const int Patience = 10;

    const int Columns = 5, Rows = 5;

    /// <summary>What it costs to cover all of a text or somebody's body, and to be far aside.</summary>
    const float OverText = 10, OverBody = 4, Far = 0.12f;

    /// <summary>A name stays where it is while that costs no more, and goes home when that costs next to nothing.</summary>
    const float Bearable = 1.2f, Free = 0.1f;

    static readonly List<Rect> names = [];
    static List<(Rect Place, float Price)> others = [], othersToCome = [];
    static int frame;

    static HeadSpots() => App.OnReset(() => frame = 0);

    /// <summary>Somebody stands there. Each frame he says so again, and the next one knows it.</summary>
    public static void KeepBody(Rect body) => Keep(body, OverBody);

    /// <summary>The same for his hit points, and for names that never move.</summary>
    public static void KeepSign(Rect sign) => Keep(sign, OverText);

    /// <summary>The spot where a name belongs now.</summary>
    /// <param name="usual">Where it would be if nobody else were there.</param>
    /// <param name="spot">What this has told last.</param>
    public static int Choose(Rect body, Rect usual, int spot)
    {
        BeginFrame();
        if ((Clock.Frame + names.Count) % Patience == 0)
            spot = Cheapest(body, usual, spot);
        names.Add(PlaceOf(spot, body, usual));
        return spot;
    }

    /// <summary>The spots stand in columns beside the owner, from over his head to below his feet.</summary>
    public static Rect PlaceOf(int spot, Rect body, Rect usual)
    {
        if (spot == Usual)
            return usual;
        var (row, column) = Math.DivRem(spot - 1, Columns);
        float middle = body.X + body.Width / 2 + (column - Columns / 2) * (body.Width + usual.Width) / 2;
        return usual with
        {
            X = middle - usual.Width / 2, Y = body.Y - usual.Height + row * (body.Height + usual.Height) / (Rows - 1),
        };
    }

    static void Keep(Rect place, float price)
    {
        BeginFrame();
        othersToCome.Add((place, price));
    }

    static int Cheapest(Rect body, Rect usual, int spot)
    {
        if (spot != Usual && PriceOf(Usual, body, usual) < Free)
            return Usual;
        int best = spot;
        float least = PriceOf(spot, body, usual);
        if (least <= Bearable)
            return spot;
        for (int i = Usual; i <= Columns * Rows; i++)
        {
            float price = PriceOf(i, body, usual);
            if (price < least)
                (best, least) = (i, price);
        }
        return best;
    }

    static float PriceOf(int spot, Rect body, Rect usual)
    {
        var place = PlaceOf(spot, body, usual);
        int aside = spot == Usual ? 0 : (spot - 1) % Columns - Columns / 2;
        float price = Far * aside * aside;
        foreach (var name in names)
            price += OverText * Covered(place, name);
        foreach (var (other, each) in others)
            price += each * Covered(place, other);
        return price;
    }

    /// <summary>How much of a name lies over something, from 0 to 1.</summary>
    static float Covered(Rect name, Rect other)
    {
        var common = name.Intersect(other);
        return common.IsEmpty ? 0 : common.Width * common.Height / (name.Width * name.Height);
    }

    static void BeginFrame()
    {
        if (frame == Clock.Frame)
            return;
        frame = Clock.Frame;
        (others, othersToCome) = (othersToCome, others);
        othersToCome.Clear();
        names.Clear();
    }
}
