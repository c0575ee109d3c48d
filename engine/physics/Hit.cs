namespace Engine;

/// <summary>Where a ray met a collider.</summary>
public readonly record struct Hit(Vector3 Point, float Distance, Collider Collider)
{
    public SceneObject Object => Collider.Object;
}
