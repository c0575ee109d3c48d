using static Tools.Colours;

namespace Tools;

/// <summary>Walls with windows between red columns, under a painted beam.</summary>
sealed class Storey : ModelPart
{
    public Vector2 Size { get; set; } = new(5, 4);
    public float Height { get; set; } = 2.4f;

    /// <summary>Fields between the columns of the front.</summary>
    public int Bays { get; set; } = 3;

    public bool Doors { get; set; }

    /// <summary>Without them it is open: columns with a bench between them.</summary>
    public bool Walls { get; set; } = true;

    /// <summary>The gable walls have windows too.</summary>
    public bool SideWindows { get; set; }

    public Colour Plaster { get; set; } = Hex(0xF3E9D6);
    public Colour Wood { get; set; } = Hex(0xB23A2A);

    protected override float Build(MeshBuilder mesh)
    {
        var outer = mesh.Transform;
        for (int side = 0; side < 4; side++)
        {
            bool gable = side % 2 == 1 && !SideWindows && Size.X > Size.Y * 1.2f;
            float wall = side % 2 == 0 ? Size.X : Size.Y, distance = (side % 2 == 0 ? Size.Y : Size.X) / 2 - 0.2f;
            int bays = side % 2 == 0 ? Bays : Math.Max(1, (int)MathF.Round(Bays * wall / Size.X));
            mesh.Transform = Matrix4x4.CreateRotationY(side * MathF.PI / 2) * outer;
            if (Walls)
                AddWall(mesh, wall, distance, gable ? 1 : bays, gable, Doors && side == 0);
            else if (side != 0)
                AddBench(mesh, wall, distance);
        }
        mesh.Transform = outer;
        for (int i = 0; i <= Bays; i++)
        {
            float x = (Size.X - 0.2f) * ((float)i / Bays - 0.5f);
            foreach (int side in new[] { -1, 1 })
                Column.Add(mesh, new Vector3(x, 0, side * (Size.Y / 2 - 0.08f)), Height, 0.13f, Wood);
        }
        AddBeams(mesh);
        return Height;
    }

    void AddWall(MeshBuilder mesh, float wall, float distance, int bays, bool plain, bool doors)
    {
        float bay = wall / bays;
        mesh.Tint = Plaster.ToVector();
        Panel(-wall / 2, wall / 2, 0, Height, distance, TrimSheet.Plaster, wall / TrimSheet.PlasterMetres);
        if (plain)
            return;
        mesh.Tint = Vector4.One;
        for (int i = 0; i < bays; i++)
        {
            float middle = (i + 0.5f) * bay - wall / 2, half = bay * 0.4f;
            bool door = doors && i == bays / 2;
            float bottom = door ? 0.02f : Height * 0.3f;
            Panel(middle - half, middle + half, bottom, Height * 0.86f, distance + 0.04f, door ? TrimSheet.Door : TrimSheet.Window, 1);
        }

        void Panel(float left, float right, float bottom, float top, float z, Region texture, float repeat) =>
            mesh.Quad(new(left, bottom, z), new(right, bottom, z), new(right, top, z), new(left, top, z), texture, repeat);
    }

    void AddBench(MeshBuilder mesh, float wall, float distance)
    {
        mesh.Tint = Wood.ToVector();
        mesh.Box(new Vector3(0, 0.45f, distance), new Vector3(wall - 0.3f, 0.08f, 0.3f), TrimSheet.Wood);
        mesh.Box(new Vector3(0, 0.9f, distance + 0.12f), new Vector3(wall - 0.3f, 0.07f, 0.06f), TrimSheet.Wood);
    }

    void AddBeams(MeshBuilder mesh)
    {
        const float height = 0.34f, thickness = 0.18f, inset = 0.08f;
        mesh.Tint = Vector4.One;
        foreach (int side in new[] { -1, 1 })
        {
            var front = new Vector3(0, Height - height / 2, side * (Size.Y / 2 - inset));
            var end = new Vector3(side * (Size.X / 2 - inset), Height - height / 2, 0);
            mesh.Box(front, new Vector3(Size.X, height, thickness), TrimSheet.Beam, TrimSheet.BeamMetres);
            mesh.Box(end, new Vector3(thickness, height, Size.Y), TrimSheet.Beam, TrimSheet.BeamMetres);
        }
    }
}
