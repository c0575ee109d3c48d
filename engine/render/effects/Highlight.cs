using Engine.Lua;

namespace Engine;

/// <summary>
/// Draws a glowing line around an object and all below it, seen by cameras that have a <see cref="HighlightView"/>: flashing
/// between two colours, or in one colour, or not at all.
/// </summary>
[InContent, LuaBound]
public sealed class Highlight : Component
{
    internal static readonly List<Highlight> All = [];

    public bool IsFlashing, IsConstant;

    public Colour FlashFrom = Colour.White, FlashTo = Colour.Clear;
    public float FlashDuration = 1, FlashDelay;

    /// <summary>Runs back and forth.</summary>
    public bool FlashReverses = true;

    /// <summary>How it goes on after the end: 0 stays there, 1 starts again, 2 goes back and forth.</summary>
    public int FlashLoop = 1;

    /// <summary>The number of a curve; see <see cref="Easing"/>.</summary>
    public int FlashEasing;

    /// <summary>Runs until it ends by itself; −1 never.</summary>
    public int FlashCount = -1;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool FlashInRealTime;

    public Colour ConstantColour = Colour.White;
    public float FadeInTime, FadeOutTime;
    public int ConstantEasing;
    public bool ConstantInRealTime;

    internal static void Reset() => All.Clear();

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);
}
