using static Tools.Colours;

namespace Tools;

/// <summary>
/// Paints the texture of a character: face, robe, sleeves, boots, hair and plain colours.
/// Alpha tells how much a pixel takes the tint of the unit: 1 for cloth, 0 for everything else.
/// </summary>
sealed class CharacterPainter(Character look)
{
    const int Size = 512;

    public static readonly Region Head = new(0, 0, 1, 0.34f);
    public static readonly Region Robe = new(0, 0.34f, 1, 0.40f);
    public static readonly Region Sleeve = new(0, 0.74f, 0.5f, 0.13f);
    public static readonly Region Leg = new(0.5f, 0.74f, 0.5f, 0.13f);
    public static readonly Region HairStrands = new(0, 0.87f, 1, 0.07f);
    public static readonly Region Skin = Plain(0), Metal = Plain(1), Wood = Plain(2), Gold = Plain(3);
    public static readonly Region Accent = Plain(4), Dark = Plain(5), Straw = Plain(6), White = Plain(7);

    /// <summary>Robe without seams or trims, for the inside of the skirt.</summary>
    public static readonly Region Cloth = new(0.02f, 0.40f, 0.02f, 0.01f);

    readonly Painting painting = new(Size, Size);

    public byte[] Paint()
    {
        PaintFace();
        PaintRobe();
        PaintSleeve();
        // knees that come out of the robe look like it
        painting.Fill(Leg, (_, v) => v < 0.6f ? Grey(0.86f) : (v < 0.66f ? look.Trim : Hex(0x3A3238)).Fast());
        painting.Fill(HairStrands, (u, v) =>
        {
            float strand = Noise.Smooth(u * 90, 1, 90);
            float shine = MathF.Exp(-MathF.Pow((v - 0.45f) * 7, 2)) * (0.07f + 0.1f * strand);
            return look.HairColour.Fast().Light(0.85f + 0.3f * strand) + Grey(shine, alpha: 0);
        });
        Colour[] plain = [look.Skin, Hex(0xD5E2EA), Hex(0x8A5A38), Hex(0xE8B64C), look.Sash, Hex(0x2E2A32), Hex(0xDDB873), Hex(0xFFFAF0)];
        for (int i = 0; i < plain.Length; i++)
            painting.Fill(new Region(i / 8f, 0.94f, 1 / 8f, 0.06f), (_, _) => plain[i].Fast());
        return painting.ToPng();
    }

    /// <summary>The middle of a colour field, so that neighbours never bleed in.</summary>
    static Region Plain(int index) => new((index + 0.4f) / 8, 0.965f, 0.02f, 0.01f);

    void PaintFace()
    {
        var skin = look.Skin.Fast().AsVector3();
        painting.Fill(Head, (u, v) => new Vector4(skin * (1 - 0.16f * Noise.Ease((v - 0.72f) * 5)), 0));
        foreach (int side in new[] { -1, 1 })
            PaintEye(side);

        var dark = Clear(0x6A2E2A);
        if (look.Fierce)
        {
            painting.Stroke(dark, 5, 5, Face(-0.05f, 0.70f), Face(0, 0.685f), Face(0.05f, 0.70f));
            foreach (int side in new[] { -1, 1 })
                painting.Stroke(Clear(0xFFF8E8), 7, 1, Face(side * 0.035f, 0.70f), Face(side * 0.035f, 0.655f));
            painting.Ellipse(Face(0, 0.62f), new Vector2(6, 4), dark);
        }
        else
        {
            painting.Stroke(dark, 2.5f, 2.5f, Face(-0.016f, 0.69f), Face(0, 0.70f), Face(0.016f, 0.69f));
            painting.Ellipse(Face(0, 0.635f), new Vector2(2.5f, 1.5f), new Vector4(skin * 0.8f, 0));
        }
    }

    void PaintEye(int side)
    {
        var centre = Face(side * 0.072f, 0.575f);
        Vector2 At(float x, float y) => centre + new Vector2(x * side, y); // x grows away from the nose
        var lash = Clear(0x2E2226);

        if (!look.Fierce)
            painting.Ellipse(At(8, 19), new Vector2(13, 6), Clear(0xFF9A8A), 0.4f);
        painting.Ellipse(centre, new Vector2(14, 14), Clear(0xFFFFFF));
        painting.Ellipse(At(-1, 1), new Vector2(9.5f, 13), lash);
        painting.Ellipse(At(-1, 4), new Vector2(8, 9), look.Eyes.Fast());
        painting.Ellipse(At(-1, 2), new Vector2(4, 5), lash);
        painting.Ellipse(centre + new Vector2(-4, -5), new Vector2(3.5f, 4), Clear(0xFFFFFF));
        painting.Stroke(lash, 4, 5, At(-14, -7), At(-5, -14), At(7, -13), At(17, -5));

        var brow = Clear(look.Hair == Hair.White ? 0xDAD6D0u : 0x3A2A2Au);
        if (look.Fierce)
            painting.Stroke(brow, 9, 4, At(-16, -15), At(16, -28));
        else
            painting.Stroke(brow, 4.5f, 2.5f, At(-11, -25), At(2, -29), At(15, -25));
    }

    static Vector2 Face(float across, float down) => Head.At(0.5f + across, down) * Size;

    void PaintRobe()
    {
        painting.Fill(Robe, (u, v) =>
        {
            float skirt = Noise.Ease((v - 0.45f) * 3);
            float folds = MathF.Sin(u * MathF.Tau * 9 + MathF.Sin(u * 40) * 0.7f);
            float underSash = MathF.Exp(-MathF.Abs(v - 0.46f) * 22);
            return Grey(0.93f + 0.08f * folds * skirt - 0.22f * underSash - 0.12f * Noise.Ease((v - 0.7f) * 3));
        });
        Vector2 At(float u, float v) => Robe.At(u, v) * Size;

        // the collar crosses over the chest, the left side on top, with white linen inside
        painting.Stroke(Clear(0xFFFDF6), 26, 4, At(0.5f, 0), At(0.5f, 0.17f));
        painting.Stroke(look.Trim.Fast(), 13, 13, At(0.41f, 0), At(0.57f, 0.38f));
        painting.Stroke(Grey(0.6f), 2, 2, At(0.605f, 0.02f), At(0.455f, 0.37f));
        painting.Stroke(look.Trim.Fast(), 13, 13, At(0.59f, 0), At(0.43f, 0.38f));

        painting.Fill(Band(0.38f), (_, v) => look.Sash.Fast().Light(v is < 0.12f or > 0.88f ? 0.75f : 1.05f));
        painting.Stroke(look.Trim.Fast(), 9, 11, At(0.46f, 0.48f), At(0.44f, 0.97f));
        painting.Fill(Band(0.92f), (_, _) => look.Trim.Fast());
        painting.Stroke(look.Sash.Fast().Light(1.1f), 13, 10, At(0.53f, 0.42f), At(0.54f, 0.62f), At(0.55f, 0.78f));
        painting.Ellipse(At(0.53f, 0.42f), new Vector2(8, 7), Clear(0xE8B64C));
    }

    /// <summary>A stripe around the robe.</summary>
    static Region Band(float top) => Robe with { Top = Robe.Top + Robe.Height * top, Height = Robe.Height * 0.08f };

    void PaintSleeve()
    {
        painting.Fill(Sleeve, (u, v) =>
        {
            if (v > 0.82f)
                return look.Trim.Fast();
            return Grey(0.95f + 0.06f * MathF.Sin(u * MathF.Tau * 5 + v * 4) * v);
        });
    }
}
