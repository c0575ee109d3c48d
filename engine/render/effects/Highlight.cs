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

    float flashed, shown;

    /// <summary>Whether the line flashes, and whether it is there in one colour.</summary>
    public bool IsFlashing, IsConstant = true;

    /// <summary>The two colours between which it flashes.</summary>
    public Colour FlashFrom = Colour.White, FlashTo = Colour.Clear;
    /// <summary>Seconds of a run, and before the first one.</summary>
    public float FlashDuration = 1, FlashDelay;

    /// <summary>Each run goes to the second colour and back.</summary>
    public bool FlashReverses = true;

    /// <summary>How it goes on after a run: 2 goes back the way it came, others start again.</summary>
    public int FlashLoop = 1;

    /// <summary>The number of a curve; see <see cref="Ease"/>.</summary>
    public int FlashEasing;

    /// <summary>Runs until it ends by itself; 0 or less never.</summary>
    public int FlashCount;

    /// <summary>Goes on while the game's time stands still.</summary>
    public bool FlashInRealTime;

    public Colour ConstantColour = Colour.White;
    /// <summary>Seconds in which the constant line comes and goes.</summary>
    public float FadeInTime, FadeOutTime;
    /// <summary>The number of a curve; see Ease.</summary>
    public int ConstantEasing;
    /// <summary>Comes and goes while the game's time stands still.</summary>
    public bool ConstantInRealTime;

    /// <summary>The colour of the line in this frame.</summary>
    internal Colour Seen { get; private set; }

    internal static void Reset() => All.Clear();

    protected override void OnLateFrame()
    {
        shown = Fade(IsConstant, ConstantInRealTime ? Clock.RealDelta : Clock.Delta);
        flashed = IsFlashing ? flashed + (FlashInRealTime ? Clock.RealDelta : Clock.Delta) : 0;
        Seen = IsFlashing ? Flash() : ConstantColour with { A = ConstantColour.A * Easing.At((Ease)ConstantEasing, shown) };
    }

    protected override void OnEnabled()
    {
        (flashed, shown, Seen) = (0, 0, Colour.Clear);
        All.Add(this);
    }

    protected override void OnDisabled() => All.Remove(this);

    float Fade(bool on, float seconds)
    {
        float time = on ? FadeInTime : FadeOutTime;
        return Maths.Towards(shown, on ? 1 : 0, time <= 0 ? 1 : seconds / time);
    }

    Colour Flash()
    {
        float runs = MathF.Max(0, flashed - FlashDelay) / MathF.Max(FlashDuration, 0.01f);
        if (FlashCount > 0 && runs >= FlashCount)
            return Colour.Clear;
        float part = runs % 1;
        if (FlashReverses)
            part = 1 - MathF.Abs(part * 2 - 1);
        if (FlashLoop == 2 && (int)runs % 2 == 1)
            part = 1 - part;
        return Colour.Blend(FlashFrom, FlashTo, Easing.At((Ease)FlashEasing, part));
    }
}

/// <summary>On a camera, it draws the outlines of all highlighted objects that the camera sees.</summary>
[InContent, LuaBound]
public sealed class HighlightView : Component
{
    /// <summary>How much of the colour also lies on the object itself.</summary>
    public float FillAlpha;

    /// <summary>How often the glow is spread.</summary>
    public int Iterations = 2;

    /// <summary>In pixels: how far the glow goes at once, and how much farther each time.</summary>
    public float BlurMinSpread = 0.65f, BlurSpread = 0.25f;

    /// <summary>How strong the glow is.</summary>
    public float BlurIntensity = 0.3f;

    /// <summary>Ways in which the glow spreads: 0 diagonally, 1 along the edges of the screen, 2 both.</summary>
    public int BlurDirections;
}
