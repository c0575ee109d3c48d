namespace Engine;

/// <summary>A half line; the direction has length 1.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Along)
{
    public Vector3 At(float distance) => From + Along * distance;
}
