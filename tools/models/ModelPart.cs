namespace Tools;

/// <summary>
/// One piece of a model: a line of its description, such as <c>roof size=8,6 ridge=4</c>. The settings of the line are the
/// public properties. Pieces without a place stand on each other, from the ground up.
/// </summary>
abstract class ModelPart
{
    /// <summary>Where it stands instead, seen from the middle of the model's ground.</summary>
    public Vector3? At { get; set; }

    /// <summary>Degrees, clockwise seen from above.</summary>
    public float Turn { get; set; }

    public float Scale { get; set; } = 1;

    /// <summary>A second one at the other side, turned the other way.</summary>
    public bool Twin { get; set; }

    /// <summary>Adds it to the mesh with the floor at height 0, and gives the height of its own floor for the next piece.</summary>
    protected abstract float Build(MeshBuilder mesh);

    /// <returns>The floor for what comes next.</returns>
    public float Place(MeshBuilder mesh, float floor)
    {
        if (At == null && Turn == 0 && Scale == 1)
            return floor + BuildAt(mesh, Matrix4x4.CreateTranslation(0, floor, 0));
        foreach (int side in Twin ? new[] { 1, -1 } : [1])
        {
            // the generators work in the axes of the model files, where x runs the other way
            var place = (At ?? new Vector3(0, floor, 0)) * new Vector3(-side, 1, 1);
            BuildAt(mesh, Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateRotationY(-side * Turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(place));
        }
        return floor;
    }

    float BuildAt(MeshBuilder mesh, Matrix4x4 place)
    {
        var outer = mesh.Transform;
        mesh.Transform = place * outer;
        float height = Build(mesh);
        mesh.Transform = outer;
        return height;
    }
}
