using static Tools.Colours;

namespace Tools;

/// <summary>The mesh of a crane and the colours of its feathers.</summary>
static class CraneBody
{
    const int Size = 128;

    static readonly Region White = Field(0), Black = Field(1), Red = Field(2), Beak = Field(3);

    /// <summary>From white at the root to black at the tips.</summary>
    static readonly Region Feathers = new(0, 0.5f, 1, 0.5f);

    public static byte[] Paint()
    {
        var painting = new Painting(Size, Size);
        Vector4[] colours = [Opaque(0xF7F4EC), Opaque(0x33313A), Opaque(0xC8382E), Opaque(0x8A8260)];
        for (int i = 0; i < colours.Length; i++)
            painting.Fill(new Region(i * 0.25f, 0, 0.25f, 0.5f), (_, _) => colours[i] with { W = 0 });
        painting.Fill(Feathers, (u, v) =>
        {
            float quill = 1 - 0.14f * MathF.Pow(MathF.Abs(MathF.Sin(u * MathF.PI * 12)), 6);
            return Vector4.Lerp(colours[0], colours[1], Noise.Ease((v - 0.66f) * 12)).Light(quill) with { W = 0 };
        });
        return painting.ToPng();
    }

    public static MeshBuilder Build()
    {
        var mesh = new MeshBuilder();
        Bind(mesh, CraneClips.Body);
        mesh.Tube([new(0, 1.0f, -0.72f), new(0, 1.0f, -0.4f), new(0, 0.97f, -0.05f), new(0, 1.02f, 0.25f), new(0, 1.08f, 0.42f)],
            [0.03f, 0.2f, 0.26f, 0.2f, 0.08f], 8, White);
        mesh.Tube([new(0, 1.02f, -0.5f), new(0, 0.97f, -0.78f), new(0, 0.86f, -0.92f)], [0.13f, 0.15f, 0.01f], 6, Black); // the tail

        Bind(mesh, CraneClips.Neck);
        mesh.Tube([new(0, 1.02f, 0.34f), new(0, 1.24f, 0.5f), new(0, 1.48f, 0.46f), new(0, 1.68f, 0.5f)], [0.1f, 0.065f, 0.05f, 0.055f], 6, White);
        Bind(mesh, CraneClips.Head);
        mesh.Ball(new(0, 1.7f, 0.55f), new(0.07f, 0.07f, 0.1f), 7, 4, White);
        mesh.Ball(new(0, 1.75f, 0.54f), new(0.05f, 0.035f, 0.07f), 6, 3, Red);
        mesh.Tube([new(0, 1.69f, 0.6f), new(0, 1.66f, 0.9f)], [0.035f, 0.004f], 5, Beak);
        foreach (int side in new[] { 1, -1 })
        {
            Bind(mesh, CraneClips.Head);
            mesh.Ball(new(side * 0.062f, 1.71f, 0.59f), new(0.014f), 4, 3, Black);
            AddWing(mesh, side);
            AddLeg(mesh, side);
        }
        return mesh;
    }

    static Region Field(int index) => new(index * 0.25f + 0.1f, 0.2f, 0.02f, 0.02f);

    static void Bind(MeshBuilder mesh, int bone) =>
        mesh.Influences = _ => new Influence(new Vector4(bone, 0, 0, 0), Vector4.UnitX);

    /// <summary>A flat wing with an upper and a lower side, bending between its two joints.</summary>
    static void AddWing(MeshBuilder mesh, int side)
    {
        var (wing, tip) = side > 0 ? (CraneClips.WingLeft, CraneClips.TipLeft) : (CraneClips.WingRight, CraneClips.TipRight);
        mesh.Influences = place =>
        {
            float outer = Math.Clamp((MathF.Abs(place.X) - 0.7f) / 0.2f, 0, 1);
            return new Influence(new Vector4(wing, tip, 0, 0), new Vector4(1 - outer, outer, 0, 0));
        };
        foreach (bool below in new[] { false, true })
        {
            mesh.Patch(7, 2, (u, v) =>
            {
                float along = side > 0 != below ? 1 - u : u, width = 0.62f - 0.34f * MathF.Pow(Math.Clamp(along, 0, 1), 2.4f);
                float thick = below ? -0.012f : 0.03f * (1 - v);
                return new Vector3(side * (0.1f + 1.62f * along), 1.08f + thick, 0.24f - 0.16f * along - width * v);
            }, (u, v) => Feathers.At(u, v));
        }
    }

    static void AddLeg(MeshBuilder mesh, int side)
    {
        var (leg, foot) = side > 0 ? (CraneClips.LegLeft, CraneClips.FootLeft) : (CraneClips.LegRight, CraneClips.FootRight);
        float x = side * 0.1f;
        Bind(mesh, leg);
        mesh.Tube([new(x, 0.88f, -0.04f), new(x, 0.72f, -0.06f), new(x, 0.42f, -0.08f)], [0.07f, 0.035f, 0.018f], 5, Black);
        Bind(mesh, foot);
        mesh.Tube([new(x, 0.43f, -0.08f), new(x, 0.03f, -0.06f)], [0.018f], 4, Black);
        foreach (float toe in new[] { -0.07f, 0, 0.07f })
            mesh.Tube([new(x, 0.03f, -0.06f), new(x + toe, 0.012f, 0.09f)], [0.016f, 0.006f], 4, Black);
    }
}
