using static Tools.Colours;

namespace Tools;

/// <summary>The stone base of a building, with stairs in front.</summary>
sealed class Platform : ModelPart
{
    const float Slab = 0.08f;

    public Vector2 Size { get; set; } = new(6, 5);
    public float Height { get; set; } = 0.6f;

    /// <summary>Their width; none for a flat place.</summary>
    public float Stairs { get; set; } = 1.6f;

    /// <summary>A balustrade that leaves the stairs open.</summary>
    public bool Railing { get; set; }

    public Colour Colour { get; set; } = Hex(0xBDB5A6);

    protected override float Build(MeshBuilder mesh)
    {
        var stone = Colour.ToVector();
        float blocks = Height - Slab;
        mesh.Tint = stone;
        mesh.Box(new Vector3(0, blocks / 2, 0), new Vector3(Size.X, blocks, Size.Y), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = stone.Light(1.08f);
        mesh.Box(new Vector3(0, blocks + Slab / 2, 0), new Vector3(Size.X + 0.14f, Slab, Size.Y + 0.14f), TrimSheet.Plain);
        if (Stairs > 0)
            AddStairs(mesh);
        if (Railing)
            AddRailing(mesh, stone);
        return Height;
    }

    void AddStairs(MeshBuilder mesh)
    {
        int steps = Math.Max(2, (int)MathF.Round(Height / 0.16f));
        for (int step = 1; step < steps; step++)
        {
            float height = Height * (steps - step) / steps;
            var centre = new Vector3(0, height / 2, Size.Y / 2 - 0.08f + step * 0.28f);
            mesh.Box(centre, new Vector3(Stairs, height, 0.32f), TrimSheet.Plain);
        }
    }

    void AddRailing(MeshBuilder mesh, Vector4 stone)
    {
        float x = Size.X / 2 - 0.06f, z = Size.Y / 2 - 0.06f, gap = Stairs / 2 + 0.1f;
        mesh.Tint = stone.Light(1.14f);
        Rail(new(-x, z), new(-gap, z));
        Rail(new(gap, z), new(x, z));
        Rail(new(x, z), new(x, -z));
        Rail(new(-x, -z), new(-x, z));
        Rail(new(-x, -z), new(x, -z));

        void Rail(Vector2 from, Vector2 to)
        {
            var middle = (from + to) / 2;
            var reach = Vector2.Abs(to - from);
            mesh.Box(new Vector3(middle.X, Height + 0.34f, middle.Y), new Vector3(reach.X + 0.1f, 0.09f, reach.Y + 0.1f), TrimSheet.Plain);
            mesh.Box(new Vector3(middle.X, Height + 0.12f, middle.Y), new Vector3(reach.X + 0.04f, 0.2f, reach.Y + 0.04f), TrimSheet.Plain);
            int posts = Math.Max(1, (int)(reach.Length() / 1.5f));
            for (int i = 0; i <= posts; i++)
            {
                var place = Vector2.Lerp(from, to, (float)i / posts);
                mesh.Box(new Vector3(place.X, Height + 0.24f, place.Y), new Vector3(0.16f, 0.5f, 0.16f), TrimSheet.Plain, 1, 0.8f);
            }
        }
    }
}
