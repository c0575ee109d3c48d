namespace Tools;

/// <summary>A line below a ground: it raises or lowers a place.</summary>
abstract class GroundShape
{
    public abstract float Change(float height, float x, float z);

    /// <summary>Where the shape has edges: the mesh gets lines there, so that they come out straight.</summary>
    public virtual IEnumerable<float> LinesX => [];

    public virtual IEnumerable<float> LinesZ => [];
}
