using static Tools.Colours;

namespace Tools;

/// <summary>Halls, pagodas and pavilions: a stone platform, storeys between red columns, and curved roofs.</summary>
static class Buildings
{
    static readonly Vector4 Red = Opaque(0xB23A2A);
    static readonly Vector4 Plaster = Opaque(0xF3E9D6);
    static readonly Vector4 Stone = Opaque(0xBDB5A6);

    const float PlatformHeight = 0.6f;

    public static MeshBuilder Hall(float width, float depth, int bays, int storeys, Vector3 roofColour)
    {
        var mesh = new MeshBuilder();
        Platform(mesh, width + 1.8f, depth + 1.8f, stairWidth: width / bays * 1.2f);
        float floor = PlatformHeight;
        for (int storey = 0; storey < storeys; storey++)
        {
            bool top = storey == storeys - 1;
            float shrink = 1 - 0.24f * storey, height = storey == 0 ? 2.4f : 1.5f;
            float storeyWidth = width * shrink, storeyDepth = depth * shrink;
            Storey(mesh, storeyWidth, storeyDepth, height, floor, Math.Max(1, bays - storey), doors: storey == 0);
            floor += height;

            float ridge = top ? storeyWidth * 0.6f : storeyWidth * 0.75f;
            float roofHeight = top ? 2.1f : 1.1f;
            new Roof(storeyWidth + 2.2f, storeyDepth + 2.2f, roofHeight, ridge, 0.6f, roofColour).Build(mesh, floor, top);
            floor += 0.5f;
        }
        return mesh;
    }

    public static MeshBuilder Pagoda(float width, int storeys, Vector3 roofColour)
    {
        var mesh = new MeshBuilder();
        Platform(mesh, width + 1.8f, width + 1.8f, stairWidth: 1.4f);
        float floor = PlatformHeight;
        for (int storey = 0; storey < storeys; storey++)
        {
            bool top = storey == storeys - 1;
            float size = width * (1 - 0.13f * storey), height = storey == 0 ? 2.3f : 1.5f;
            Storey(mesh, size, size, height, floor, bays: 3, doors: storey == 0);
            floor += height;
            new Roof(size + 1.8f, size + 1.8f, top ? 1.9f : 0.95f, 0, 0.5f, roofColour).Build(mesh, floor, top);
            floor += 0.4f;
        }
        return mesh;
    }

    /// <summary>An open pavilion: columns, a low bench between them, and a pointed roof.</summary>
    public static MeshBuilder Pavilion(float width, Vector3 roofColour)
    {
        var mesh = new MeshBuilder();
        Platform(mesh, width + 1, width + 1, stairWidth: 1.2f);
        const float height = 2.4f;
        float edge = width / 2 - 0.15f;
        foreach (int x in new[] { -1, 1 })
        {
            foreach (int z in new[] { -1, 1 })
                Column(mesh, new Vector3(x * edge, PlatformHeight, z * edge), height);
            mesh.Tint = Red;
            mesh.Box(new Vector3(x * edge, PlatformHeight + 0.45f, 0), new Vector3(0.3f, 0.08f, width - 0.3f), TrimSheet.Wood);
        }
        Beams(mesh, width, width, PlatformHeight + height);
        new Roof(width + 1.8f, width + 1.8f, 1.9f, 0, 0.6f, roofColour).Build(mesh, PlatformHeight + height);
        return mesh;
    }

    public static void Column(MeshBuilder mesh, Vector3 foot, float height, float radius = 0.13f)
    {
        mesh.Tint = Red;
        mesh.Tube([foot + new Vector3(0, height, 0), foot], [radius], 7, TrimSheet.Plain);
        mesh.Tint = Stone;
        mesh.Box(foot + new Vector3(0, 0.07f, 0), new Vector3(radius * 3, 0.14f, radius * 3), TrimSheet.Plain);
    }

    static void Platform(MeshBuilder mesh, float width, float depth, float stairWidth)
    {
        mesh.Tint = Stone;
        const float slab = 0.08f, blocks = PlatformHeight - slab;
        mesh.Box(new Vector3(0, blocks / 2, 0), new Vector3(width, blocks, depth), TrimSheet.Stone, TrimSheet.StoneMetres);
        mesh.Tint = Stone.Light(1.08f);
        mesh.Box(new Vector3(0, blocks + slab / 2, 0), new Vector3(width + 0.14f, slab, depth + 0.14f), TrimSheet.Plain);
        for (int step = 0; step < 3; step++)
        {
            float height = PlatformHeight * (3 - step) / 4;
            var centre = new Vector3(0, height / 2, depth / 2 + 0.2f + step * 0.3f);
            mesh.Box(centre, new Vector3(stairWidth, height, 0.32f), TrimSheet.Plain);
        }
    }

    static void Storey(MeshBuilder mesh, float width, float depth, float height, float floor, int bays, bool doors)
    {
        var outer = mesh.Transform;
        for (int side = 0; side < 4; side++)
        {
            // the ends of a long hall are plain walls
            bool gable = side % 2 == 1 && width > depth * 1.2f;
            float wall = side % 2 == 0 ? width : depth, distance = (side % 2 == 0 ? depth : width) / 2 - 0.2f;
            var turn = Matrix4x4.CreateRotationY(side * MathF.PI / 2);
            mesh.Transform = turn * Matrix4x4.CreateTranslation(0, floor, 0) * outer;
            WallSide(mesh, wall, distance, height, gable ? 1 : bays, gable, doors && side == 0);
        }
        mesh.Transform = Matrix4x4.CreateTranslation(0, floor, 0) * outer;
        for (int i = 0; i <= bays; i++)
        {
            float x = (width - 0.2f) * ((float)i / bays - 0.5f);
            Column(mesh, new Vector3(x, 0, depth / 2 - 0.08f), height);
            Column(mesh, new Vector3(x, 0, -depth / 2 + 0.08f), height);
        }
        Beams(mesh, width, depth, height);
        mesh.Transform = outer;
    }

    static void WallSide(MeshBuilder mesh, float wall, float distance, float height, int bays, bool plain, bool doors)
    {
        float bay = wall / bays;
        for (int i = 0; i < bays; i++)
        {
            float left = i * bay - wall / 2, right = left + bay, middle = (left + right) / 2;
            mesh.Tint = Plaster;
            Panel(left, right, 0, height, distance, TrimSheet.Plaster, bay / TrimSheet.PlasterMetres);
            if (plain)
                continue;

            bool door = doors && i == bays / 2;
            float half = bay * 0.4f, bottom = door ? 0.02f : height * 0.3f;
            mesh.Tint = Vector4.One;
            var texture = door ? TrimSheet.Door : TrimSheet.Window;
            Panel(middle - half, middle + half, bottom, height * 0.86f, distance + 0.04f, texture, 1);
        }

        void Panel(float left, float right, float bottom, float top, float z, Region texture, float repeat)
        {
            mesh.Quad(new(left, bottom, z), new(right, bottom, z), new(right, top, z), new(left, top, z), texture, repeat);
        }
    }

    static void Beams(MeshBuilder mesh, float width, float depth, float top)
    {
        const float height = 0.34f, thickness = 0.18f, inset = 0.08f;
        mesh.Tint = Vector4.One;
        foreach (int side in new[] { -1, 1 })
        {
            var front = new Vector3(0, top - height / 2, side * (depth / 2 - inset));
            var end = new Vector3(side * (width / 2 - inset), top - height / 2, 0);
            mesh.Box(front, new Vector3(width, height, thickness), TrimSheet.Beam, TrimSheet.BeamMetres);
            mesh.Box(end, new Vector3(thickness, height, depth), TrimSheet.Beam, TrimSheet.BeamMetres);
        }
    }
}
