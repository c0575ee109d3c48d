namespace Tools;

/// <summary>Gives each triangle its own flat normal, for stone and crystal.</summary>
static class Facets
{
    /// <param name="first">The first vertex of the piece; all later triangles belong to it.</param>
    public static void Cut(MeshBuilder mesh, int first)
    {
        int start = mesh.Indices.FindIndex(index => index >= first);
        var corners = mesh.Indices.Skip(start).Select(index => mesh.Vertices[index]).ToArray();
        mesh.Vertices.RemoveRange(first, mesh.Vertices.Count - first);
        mesh.Indices.RemoveRange(start, mesh.Indices.Count - start);
        for (int i = 0; i + 2 < corners.Length; i += 3)
        {
            var normal = Vector3.Cross(corners[i + 1].Position - corners[i].Position, corners[i + 2].Position - corners[i].Position);
            if (normal.LengthSquared() < 1e-9f)
                continue;
            int at = mesh.Vertices.Count;
            for (int corner = 0; corner < 3; corner++)
                mesh.Vertices.Add(corners[i + corner] with { Normal = Vector3.Normalize(normal) });
            mesh.AddTriangle(at, at + 1, at + 2);
        }
    }
}
