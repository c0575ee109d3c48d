using static Tools.Colours;

namespace Tools;

/// <summary>Tufts of grass, crops or flowers in rows or strewn about.</summary>
sealed class Grass : ModelPart
{
    /// <summary>The place they cover.</summary>
    public Vector2 Size { get; set; }

    public int Rows { get; set; } = 1;
    public int Columns { get; set; } = 1;

    /// <summary>Half the width of a tuft.</summary>
    public float Tuft { get; set; } = 0.17f;

    /// <summary>How far they stand out of line, as a part of the distance between them.</summary>
    public float Strewn { get; set; }

    public Blades Kind { get; set; }
    public Colour Colour { get; set; } = Hex(0xB4D468);

    protected override float Build(MeshBuilder mesh)
    {
        var texture = Kind switch { Blades.Flowers => LeafSheet.Flowers, Blades.Reeds => LeafSheet.Reeds, _ => LeafSheet.Grass };
        var random = new Random(Rows * 31 + Columns);
        var step = Size / new Vector2(Columns, Rows);
        for (int i = 0; i < Rows * Columns; i++)
        {
            var place = (new Vector2(i % Columns, i / Columns) + new Vector2(0.5f)) * step - Size / 2;
            place += new Vector2(Foliage.Spread(random, Strewn), Foliage.Spread(random, Strewn)) * step;
            float size = Tuft * (1 + Foliage.Spread(random, 0.15f));
            Foliage.AddTuft(mesh, new Vector3(place.X, 0, place.Y), size, Colour.ToVector(), i, texture);
        }
        return 0;
    }
}

enum Blades { Grass, Flowers, Reeds }
