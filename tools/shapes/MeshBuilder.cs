namespace Tools;

/// <summary>Alpha of the colour: 1 is lit by the sun, 0 glows by itself (lanterns).</summary>
readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Vector4 Colour);

/// <summary>Up to four joints that move a vertex.</summary>
readonly record struct Influence(Vector4 Joints, Vector4 Weights);

/// <summary>
/// Triangles under construction. <see cref="Transform"/>, <see cref="Tint"/> and <see cref="Influences"/>
/// apply to whatever is added next.
/// </summary>
sealed class MeshBuilder
{
    public List<Vertex> Vertices { get; } = [];
    public List<ushort> Indices { get; } = [];

    /// <summary>Triangles whose texture has holes. They are drawn apart from the others, as holes cost time.</summary>
    public List<ushort> Leaves { get; } = [];

    public List<Influence> Skin { get; } = [];

    public Matrix4x4 Transform { get; set; } = Matrix4x4.Identity;
    public Vector4 Tint { get; set; } = Vector4.One;

    /// <summary>For skinned meshes: which joints move the vertex at a place of the resting body.</summary>
    public Func<Vector3, Influence>? Influences { get; set; }

    public void Add(Vector3 position, Vector3 normal, Vector2 uv)
    {
        position = Vector3.Transform(position, Transform);
        normal = Vector3.Normalize(Vector3.TransformNormal(normal, Transform));
        Vertices.Add(new Vertex(position, normal, uv, Tint));
        if (Influences != null)
            Skin.Add(Influences(position));
    }

    public void AddTriangle(int a, int b, int c) => AddTriangle(Indices, a, b, c);

    /// <summary>A flat piece; the corners run counter-clockwise from the lower left, seen from outside.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Region texture, float repeat = 1) =>
        Quad(Indices, a, b, c, d, texture, repeat, Vector3.Cross(b - a, d - a));

    /// <summary>A flat leaf card. Its normal comes from outside, so that a whole crown is shaded as one body.</summary>
    /// <param name="hasBack">Whether it is seen from behind too. In a thick crown nobody would see that, and it would cost as much again.</param>
    public void Card(Vector3 centre, Vector3 right, Vector3 up, Region texture, Vector3 normal, bool hasBack)
    {
        int first = Vertices.Count;
        Quad(Leaves, centre - right - up, centre + right - up, centre + right + up, centre - right + up, texture, 1, normal);
        if (!hasBack)
            return;
        AddTriangle(Leaves, first, first + 2, first + 1);
        AddTriangle(Leaves, first, first + 3, first + 2);
    }

    /// <summary>A piece of a road, which lies on the ground: u of the texture runs from a to d, v from a to b.</summary>
    public void Ribbon(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Region texture, float repeat)
    {
        int first = Vertices.Count;
        Add(a, Vector3.UnitY, texture.At(0, 0));
        Add(b, Vector3.UnitY, texture.At(0, 1));
        Add(c, Vector3.UnitY, texture.At(repeat, 1));
        Add(d, Vector3.UnitY, texture.At(repeat, 0));
        AddTriangle(Leaves, first, first + 1, first + 2);
        AddTriangle(Leaves, first, first + 2, first + 3);
    }

    void Quad(List<ushort> triangles, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Region texture, float repeat, Vector3 facing)
    {
        int first = Vertices.Count;
        Add(a, facing, texture.At(0, 1));
        Add(b, facing, texture.At(repeat, 1));
        Add(c, facing, texture.At(repeat, 0));
        Add(d, facing, texture.At(0, 0));
        AddTriangle(triangles, first, first + 1, first + 2);
        AddTriangle(triangles, first, first + 2, first + 3);
    }

    /// <summary>
    /// A curved surface from a function of u (to the right) and v (downwards), both 0..1, seen from outside.
    /// Nearly all of the models are made of these.
    /// </summary>
    public void Patch(int columns, int rows, Func<float, float, Vector3> surface, Func<float, float, Vector2> texture)
    {
        const float step = 0.01f;
        int first = Vertices.Count;
        for (int row = 0; row <= rows; row++)
        {
            for (int column = 0; column <= columns; column++)
            {
                float u = (float)column / columns, v = (float)row / rows;
                // slopes are measured a little inside, because a pole or a ridge has none
                float insideV = Math.Clamp(v, step * 2, 1 - step * 2);
                var right = surface(u + step, insideV) - surface(u - step, insideV);
                var down = surface(u, insideV + step) - surface(u, insideV - step);
                Add(surface(u, v), Vector3.Cross(down, right), texture(u, v));
            }
        }
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                int upper = first + row * (columns + 1) + column, lower = upper + columns + 1;
                AddTriangle(upper, lower, lower + 1);
                AddTriangle(upper, lower + 1, upper + 1);
            }
        }
    }

    /// <summary>Changes the colour of all vertices from <paramref name="first"/> on.</summary>
    public void Recolour(Func<Vertex, Vector3> colour, int first = 0)
    {
        for (int i = first; i < Vertices.Count; i++)
        {
            var vertex = Vertices[i];
            Vertices[i] = vertex with { Colour = new Vector4(colour(vertex), vertex.Colour.W) };
        }
    }

    static void AddTriangle(List<ushort> triangles, int a, int b, int c) =>
        triangles.AddRange([checked((ushort)a), checked((ushort)b), checked((ushort)c)]);
}
