namespace Tools;

/// <summary>Solid shapes made from the basic pieces of <see cref="MeshBuilder"/>.</summary>
static class Shapes
{
    /// <summary>A box whose top may be narrower than its base. The texture repeats every <paramref name="metres"/>.</summary>
    public static void Box(this MeshBuilder mesh, Vector3 centre, Vector3 size, Region texture, float metres = 1, float taper = 1)
    {
        var half = size / 2;
        Vector3 Corner(int x, int y, int z)
        {
            float narrow = y > 0 ? taper : 1;
            return centre + new Vector3(x * half.X * narrow, y * half.Y, z * half.Z * narrow);
        }

        float along = size.X / metres, across = size.Z / metres;
        mesh.Quad(Corner(-1, -1, 1), Corner(1, -1, 1), Corner(1, 1, 1), Corner(-1, 1, 1), texture, along);
        mesh.Quad(Corner(1, -1, -1), Corner(-1, -1, -1), Corner(-1, 1, -1), Corner(1, 1, -1), texture, along);
        mesh.Quad(Corner(1, -1, 1), Corner(1, -1, -1), Corner(1, 1, -1), Corner(1, 1, 1), texture, across);
        mesh.Quad(Corner(-1, -1, -1), Corner(-1, -1, 1), Corner(-1, 1, 1), Corner(-1, 1, -1), texture, across);
        mesh.Quad(Corner(-1, 1, 1), Corner(1, 1, 1), Corner(1, 1, -1), Corner(-1, 1, -1), texture, along);
    }

    /// <summary>
    /// A round body along a path, for columns, ridges, trunks, sleeves and horns.
    /// The radii are spread evenly over the path: one for a cylinder, two for a taper, or one for each point.
    /// </summary>
    public static void Tube(this MeshBuilder mesh, Vector3[] path, float[] radii, int sides, Region texture)
    {
        var (across, upwards) = Frames(path);
        Vector3 Surface(float u, float v)
        {
            var (i, part) = Place(v, path.Length);
            var (r, radiusPart) = Place(v, radii.Length);
            float radius = radii.Length == 1 ? radii[0] : float.Lerp(radii[r], radii[r + 1], radiusPart);
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var from = path[i] + (across[i] * cos + upwards[i] * sin) * radius;
            var to = path[i + 1] + (across[i + 1] * cos + upwards[i + 1] * sin) * radius;
            return Vector3.Lerp(from, to, part);
        }
        mesh.Patch(sides, path.Length - 1, Surface, texture.At);
    }

    /// <summary>The step of a list that lies at v (0..1), and how far into the step.</summary>
    static (int Index, float Part) Place(float v, int count)
    {
        float place = Math.Clamp(v, 0, 1) * (count - 1);
        int index = Math.Max(0, Math.Min((int)place, count - 2));
        return (index, place - index);
    }

    /// <summary>Two directions across the path at each point, each following from the last: the tube never twists.</summary>
    static (Vector3[] Across, Vector3[] Upwards) Frames(Vector3[] path)
    {
        var across = new Vector3[path.Length];
        var upwards = new Vector3[path.Length];
        var along = Vector3.Normalize(path[1] - path[0]);
        var side = Vector3.Cross(MathF.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, along);
        for (int i = 0; i < path.Length; i++)
        {
            var next = path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)];
            if (next.Length() > 1e-4f)
                next = Vector3.Normalize(next);
            // where a sleeve folds back into itself, its rings still face the old way
            if (Vector3.Dot(next, along) > 0.1f)
                along = next;
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            across[i] = side;
            upwards[i] = Vector3.Cross(side, along);
        }
        return (across, upwards);
    }

    /// <summary>An egg-shaped body; <paramref name="bump"/> may push its surface in and out.</summary>
    public static void Ball(this MeshBuilder mesh, Vector3 centre, Vector3 radii, int columns, int rows, Region texture,
        Func<float, float, float>? bump = null)
    {
        Vector3 Surface(float u, float v)
        {
            var (sinU, cosU) = MathF.SinCos(u * MathF.Tau);
            var (sinV, cosV) = MathF.SinCos(v * MathF.PI);
            float scale = bump == null ? 1 : bump(u, v);
            // u = 0.5 looks along +Z, the front of every model
            return centre + radii * scale * new Vector3(-sinU * sinV, cosV, -cosU * sinV);
        }
        mesh.Patch(columns, rows, Surface, texture.At);
    }
}
