using static Tools.Colours;

namespace Tools;

/// <summary>The sign of the school, laid in stone: two forces in a ring of eight signs, on a clear ground.</summary>
sealed class Medallion : PicturePainter
{
    const int Size = 512;

    static readonly Vector4 Pale = Opaque(0xEDE3CC), Dark = Opaque(0x6F6A66), Joint = Opaque(0xA3977F), Rim = Opaque(0xCDBB94);

    public override byte[] Paint()
    {
        var painting = new Painting(Size, Size);
        painting.Fill(new Region(0, 0, 1, 1), ColourAt);
        return painting.ToPng();
    }

    static Vector4 ColourAt(float u, float v)
    {
        var place = new Vector2(u - 0.5f, v - 0.5f) * 2;
        float distance = place.Length(), light = 0.93f + 0.07f * Noise.Smooth(u * 60, v * 60, 64);
        if (distance > 0.985f)
            return Rim with { W = 0 };
        if (distance is > 0.9f or > 0.47f and < 0.52f)
            return Rim.Light(light);
        return (distance > 0.5f ? Ring(place, distance) : Middle(place)).Light(light);
    }

    /// <summary>Eight fields, each with three bars; the number of the field tells which of them are broken.</summary>
    static Vector4 Ring(Vector2 place, float distance)
    {
        float turn = MathF.Atan2(place.Y, place.X) / MathF.Tau * 8 + 8;
        int sign = (int)MathF.Round(turn) % 8;
        float across = (turn - MathF.Round(turn)) * distance * 0.78f, bar = (distance - 0.6f) / 0.075f;
        if (MathF.Abs(MathF.Abs(turn - MathF.Round(turn)) - 0.5f) < 0.012f / distance)
            return Joint;
        bool isBar = bar is > 0 and < 3 && bar % 1 < 0.62f && MathF.Abs(across) < 0.125f;
        bool isBroken = isBar && (sign >> (int)bar & 1) == 1 && MathF.Abs(across) < 0.022f;
        return isBar && !isBroken ? Dark : Pale;
    }

    static Vector4 Middle(Vector2 place)
    {
        const float radius = 0.47f;
        var upper = new Vector2(0, -radius / 2);
        float toUpper = Vector2.Distance(place, upper), toLower = Vector2.Distance(place, -upper);
        if (toUpper < 0.07f || toLower < 0.07f)
            return toUpper < toLower ? Pale : Dark;
        bool isDark = toUpper < radius / 2 || toLower > radius / 2 && place.X > 0;
        return isDark ? Dark : Pale;
    }
}
