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

/// <summary>Sun, sky and mist as the graphics card needs them.</summary>
readonly record struct Light(Vector3 ToSun, Vector3 Sun, Vector3 Sky, Vector3 Ground, Vector3 Fog, Vector2 FogRange,
    Vector3 SkyLow, Vector3 SkyMiddle, Vector3 SkyHigh);

/// <summary>
/// The part of the world whose shadows are worked out: what the camera looks at, and a little more. It moves in large steps,
/// so that the shadows of things that stand still are seldom drawn again, and by whole points, or their edges would crawl.
/// </summary>
static class SunArea
{
    const float Least = 14, Most = 110, Depth = 90;

    /// <summary>How far away the ground is that the camera looks at.</summary>
    public static float Distance(Camera camera)
    {
        float height = camera.Transform.Position.Y, fall = -camera.Transform.Forward.Y;
        return fall > 0.05f && height > 0 ? MathF.Min(height / fall, 120) : 25;
    }

    /// <summary>From the world to the sun's picture, depth 0..1.</summary>
    public static Matrix4x4 View(Camera camera, Vector3 toSun)
    {
        var (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        float distance = Distance(camera);
        float seen = camera.Orthographic ? camera.OrthoSize * 3 : distance * 2.4f * MathF.Tan(camera.Fov * (MathF.PI / 360)) * 1.6f;
        // a handful of widths, each a quarter wider than the last
        float width = MathF.Pow(1.25f, MathF.Ceiling(MathF.Log(Math.Clamp(seen, Least, Most), 1.25f)));

        var turn = Matrix4x4.CreateLookAtLeftHanded(toSun, Vector3.Zero, MathF.Abs(toSun.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
        var centre = Vector3.Transform(eye + ahead * distance, turn);
        float step = width / 16;
        centre = new Vector3(MathF.Round(centre.X / step) * step, MathF.Round(centre.Y / step) * step, MathF.Round(centre.Z / step) * step);
        return turn * Matrix4x4.CreateTranslation(-centre) * Matrix4x4.CreateOrthographicLeftHanded(width, width, -Depth, Depth);
    }
}

/// <summary>How much is drawn.</summary>
[LuaBound]
public static class Quality
{
    /// <summary>0 the least, 2 the most.</summary>
    public static int Level { get; private set; } = 2;

    /// <summary>Points taken in each pixel, for smooth edges; 0 and 1 take one.</summary>
    public static int AntiAliasing { get; set; }

    /// <summary>Whether far things fade into the mist of their scene.</summary>
    public static bool Fog { get; set; } = true;

    /// <param name="expensive">Also what takes a moment to change: smooth edges, where a graphics card draws them.</param>
    public static void SetLevel(int level, bool expensive = true)
    {
        Level = Math.Clamp(level, 0, 2);
        if (expensive && Draw.Painter?.IsSoftware != true)
            AntiAliasing = Level * 2;
    }

    internal static void Reset() => (Level, AntiAliasing, Fog) = (2, 0, true);
}
