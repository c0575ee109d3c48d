namespace Client;

/// <summary>Round a unit: the first enemy who comes too near is chased. The ground and whatever else lies about is none.</summary>
[InContent]
public sealed class QVSphereTrigger : Component
{
    public float radius = 3;
    /// <summary>The content names it, or else it is the one on the same object.</summary>
    public QVAIController? m_aiController;

    SceneObject? m_colliderTarget;

    protected override void OnFirstFrame()
    {
        m_aiController = m_aiController.OrNull() ?? Object.Get<QVAIController>();
        var sphere = Object.GetOrAdd<SphereShape>();
        (sphere.Radius, sphere.IsTrigger) = (radius, true);
    }

    protected override void OnEntered(Collider other)
    {
        if (IsFighter(m_colliderTarget.OrNull()) || other.Object.Tag == Object.Tag || !IsFighter(other.Object))
            return;
        m_colliderTarget = other.Object;
        m_aiController.OrNull()?.GoFor(m_colliderTarget);
    }

    /// <summary>The chase goes on, but the next one may draw it away.</summary>
    protected override void OnLeft(Collider other)
    {
        if (other.Object == m_colliderTarget)
            m_colliderTarget = null;
    }

    static bool IsFighter(SceneObject? thing) => thing?.Get<QVAIController>() is { IsDead: false };
}
