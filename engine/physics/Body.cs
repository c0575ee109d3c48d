namespace Engine;

/// <summary>
/// Marks an object whose colliders belong together: it hears their notices, and they never meet each other. It moves with its
/// transform alone; the settings are kept for whoever reads them.
/// </summary>
[InContent]
public sealed class Body : Component
{
    public bool IsKinematic, UsesGravity = true, IsFrozen;
}
