namespace Engine;

readonly record struct ConsoleLine(string Text, Colour32 Colour)
{
    public static readonly Colour32 Usual = new(214, 220, 224), Typed = new(142, 196, 255), Wrong = new(255, 128, 112), Doubtful = new(255, 208, 112);

    public static Colour32 ColourOf(LogKind kind) => kind switch
    {
        LogKind.Plain => Usual,
        LogKind.Warning => Doubtful,
        _ => Wrong,
    };
}
