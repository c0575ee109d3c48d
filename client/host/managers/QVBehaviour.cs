namespace Client;

/// <summary>
/// Base of the components that <see cref="QVBehaviourMgr"/> calls each frame. What people get wrong: whoever overrides
/// <see cref="OnEnabled"/>, <see cref="OnDisabled"/> or <see cref="OnDestroyed"/> calls the base first, or the component is
/// never called; a component that was enabled before the dispatcher existed must be switched off and on again.
/// </summary>
[LuaBound]
public abstract class QVBehaviour : Component
{
    /// <summary>Whether the host calls MonoUpdate.</summary>
    public bool isReqUpdate = true;
    /// <summary>Whether the host calls MonoLateUpdate.</summary>
    public bool isReqLateUpdate;
    /// <summary>Whether the host calls MonoFixedUpdate.</summary>
    public bool isReqFixedUpdate;

    protected override void OnEnabled() => QVBehaviourMgr.Instance.OrNull()?.Register(this);

    protected override void OnDisabled() => QVBehaviourMgr.Instance.OrNull()?.UnRegister(this);

    protected override void OnDestroyed() => QVBehaviourMgr.Instance.OrNull()?.UnRegister(this);

    /// <summary>Called by the host each frame, while isReqUpdate is set.</summary>
    public virtual void MonoUpdate() { }

    /// <summary>Called by the host each frame after all others have moved, while isReqLateUpdate is set.</summary>
    public virtual void MonoLateUpdate() { }

    /// <summary>Called by the host at even steps of game time, while isReqFixedUpdate is set.</summary>
    public virtual void MonoFixedUpdate() { }
}
