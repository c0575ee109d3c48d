using Engine.Lua;

namespace Engine;

/// <summary>
/// Sun, sky and mist of a scene. The sun shines along the forward axis of its object. Of several, the one enabled last counts.
/// </summary>
[InContent, LuaBound]
public sealed class Daylight : Component
{
    static readonly List<Daylight> List = [];
    static readonly Daylight Usual = new();

    public Colour Sun = new(0.84f, 0.69f, 0.46f), SkyLight = new(0.66f, 0.70f, 0.80f), GroundLight = new(0.66f, 0.57f, 0.50f);
    public Colour FogColour = new(0.80f, 0.88f, 0.88f);

    /// <summary>The distances from the camera where the mist begins and where it is thickest.</summary>
    public float FogFrom = 50, FogTo = 130;

    /// <summary>At the horizon, above it, and overhead.</summary>
    public Colour SkyLow = new(0.98f, 0.93f, 0.84f), SkyMiddle = new(0.72f, 0.87f, 0.93f), SkyHigh = new(0.36f, 0.62f, 0.86f);

    /// <summary>The light of the open scene; a clear morning where a scene says nothing.</summary>
    internal static Light Current
    {
        get
        {
            var day = List.Count > 0 ? List[^1] : Usual;
            var toSun = List.Count > 0 ? -day.Transform.Forward : Vector3.Normalize(new Vector3(0.532f, 0.696f, -0.483f));
            return new Light(toSun, Rgb(day.Sun), Rgb(day.SkyLight), Rgb(day.GroundLight), Rgb(day.FogColour),
                Quality.Fog ? new Vector2(day.FogFrom, day.FogTo) : default, Rgb(day.SkyLow), Rgb(day.SkyMiddle), Rgb(day.SkyHigh));
        }
    }

    internal static void Reset() => List.Clear();

    protected override void OnEnabled() => List.Add(this);

    protected override void OnDisabled() => List.Remove(this);

    static Vector3 Rgb(Colour colour) => new(colour.R, colour.G, colour.B);
}
