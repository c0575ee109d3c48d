namespace Tools;

/// <summary>
/// Darkens the vertices that see little sky: under eaves, in corners, near the ground. The model is rasterised into
/// coarse cells and short rays are followed through them; it takes milliseconds and costs nothing when drawing.
/// </summary>
static class AmbientOcclusion
{
    const float CellSize = 0.25f;
    const int Rays = 32, Steps = 9;

    public static void Bake(MeshBuilder mesh, float strength)
    {
        var solid = FillCells(mesh);
        var directions = Directions();
        mesh.Recolour(vertex =>
        {
            var start = vertex.Position + vertex.Normal * CellSize;
            float open = 0, total = 0;
            foreach (var direction in directions)
            {
                float weight = Vector3.Dot(direction, vertex.Normal);
                if (weight < 0.1f)
                    continue;
                total += weight;
                open += weight * Reach(solid, start, direction);
            }
            float light = 1 - strength * (1 - open / total);
            return vertex.Colour.AsVector3() * light;
        });
    }

    /// <summary>How far a ray gets, 0..1, before it meets a solid cell. The ground gives half of the light back.</summary>
    static float Reach(HashSet<(int, int, int)> solid, Vector3 start, Vector3 direction)
    {
        for (int step = 1; step <= Steps; step++)
        {
            var place = start + direction * (step * CellSize * 1.2f);
            if (place.Y < 0)
                return 0.6f + 0.4f * step / Steps;
            if (solid.Contains(Cell(place)))
                return (float)step / Steps;
        }
        return 1;
    }

    static HashSet<(int, int, int)> FillCells(MeshBuilder mesh)
    {
        var solid = new HashSet<(int, int, int)>();
        ushort[] indices = [.. mesh.Indices, .. mesh.Leaves];
        for (int i = 0; i < indices.Length; i += 3)
        {
            var a = mesh.Vertices[indices[i]].Position;
            var ab = mesh.Vertices[indices[i + 1]].Position - a;
            var ac = mesh.Vertices[indices[i + 2]].Position - a;
            int steps = (int)(MathF.Max(ab.Length(), ac.Length()) / (CellSize * 0.7f)) + 1;
            for (int u = 0; u <= steps; u++)
            {
                for (int v = 0; v <= steps - u; v++)
                    solid.Add(Cell(a + ab * u / steps + ac * v / steps));
            }
        }
        return solid;
    }

    static (int, int, int) Cell(Vector3 place)
    {
        place /= CellSize;
        return ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y), (int)MathF.Floor(place.Z));
    }

    static Vector3[] Directions()
    {
        var directions = new Vector3[Rays];
        for (int i = 0; i < Rays; i++)
        {
            float y = 1 - 2 * (i + 0.5f) / Rays, ring = MathF.Sqrt(1 - y * y);
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            directions[i] = new Vector3(cos * ring, y, sin * ring);
        }
        return directions;
    }
}
