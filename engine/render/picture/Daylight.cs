using Engine.Lua;

namespace Engine;

/// <summary>
/// Sun, sky and mist of a scene. The sun shines along the forward axis of its object. Of several, the one enabled last counts.
/// </summary>
[InContent, LuaBound]
public sealed class Daylight : Component
{
    static readonly List<Daylight> List = [];

    public Colour Sun = new(0.84f, 0.69f, 0.46f), SkyLight = new(0.66f, 0.70f, 0.80f), GroundLight = new(0.66f, 0.57f, 0.50f);
    public Colour FogColour = new(0.80f, 0.88f, 0.88f);

    /// <summary>The distances from the camera where the mist begins and where it is thickest.</summary>
    public float FogFrom = 50, FogTo = 130;

    /// <summary>At the horizon, above it, and overhead.</summary>
    public Colour SkyLow = new(0.98f, 0.93f, 0.84f), SkyMiddle = new(0.72f, 0.87f, 0.93f), SkyHigh = new(0.36f, 0.62f, 0.86f);

    internal static Daylight? Current => List.Count > 0 ? List[^1] : null;

    internal static void Reset() => List.Clear();

    protected override void OnEnabled() => List.Add(this);

    protected override void OnDisabled() => List.Remove(this);
}
