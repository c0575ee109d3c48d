namespace Engine;

/// <summary>Points on the surface of a model as it stands in the world, for effects that take it apart.</summary>
public static class SurfacePoints
{
    /// <summary>A place on a surface and its colour there.</summary>
    public readonly record struct Point(Vector3 Position, Vector3 Normal, Colour32 Colour);

    /// <summary>Spreads points evenly over the surface. Large triangles get more of them.</summary>
    public static Point[] Sample(ModelView view, int count)
    {
        if (view.Mesh is not { } mesh || mesh.Indices.Length < 3 || count < 1)
            return [];
        var places = view.CornersInWorld();
        float[] areas = new float[mesh.Indices.Length / 3];
        float area = 0;
        for (int i = 0; i < areas.Length; i++)
        {
            var (a, b, c) = Corners(mesh, i);
            areas[i] = area += Vector3.Cross(places[b] - places[a], places[c] - places[a]).Length();
        }
        var texture = view.Originals.Count > 0 ? view.Originals[0].MainTexture as Texture2D : null;
        ref readonly var look = ref view.Looks[0].Instance;
        var points = new Point[count];
        for (int i = 0; i < count; i++)
        {
            int found = Array.BinarySearch(areas, Chance.Range(0f, area));
            points[i] = Inside(mesh, places, Math.Min(found < 0 ? ~found : found, areas.Length - 1), texture, look);
        }
        return points;
    }

    static Point Inside(Mesh mesh, Vector3[] places, int triangle, Texture2D? texture, in Instance look)
    {
        var (a, b, c) = Corners(mesh, triangle);
        float u = Chance.Range(0f, 1), v = Chance.Range(0f, 1);
        if (u + v > 1)
            (u, v) = (1 - u, 1 - v);
        var place = places[a] + (places[b] - places[a]) * u + (places[c] - places[a]) * v;
        var (first, second, third) = (mesh.Vertices[a], mesh.Vertices[b], mesh.Vertices[c]);
        var uv = first.Uv + (second.Uv - first.Uv) * u + (third.Uv - first.Uv) * v;
        var colour = first.Colour.ToVector() * look.Colour.ToVector();
        if (texture != null)
        {
            var texel = texture.GetPixel((int)((uv.X - MathF.Floor(uv.X)) * texture.Width), (int)((uv.Y - MathF.Floor(uv.Y)) * texture.Height)).ToVector();
            colour *= texel * Vector4.Lerp(Vector4.One, look.Cloth.ToVector(), texel.W); // alpha marks the cloth that takes the tint
        }
        // clockwise corners: the cross product points inwards
        return new Point(place, -Vector3.Cross(places[b] - places[a], places[c] - places[a]).Unit(), Colour32.From(colour with { W = 1 }));
    }

    static (int, int, int) Corners(Mesh mesh, int triangle) =>
        (mesh.Indices[triangle * 3], mesh.Indices[triangle * 3 + 1], mesh.Indices[triangle * 3 + 2]);
}
