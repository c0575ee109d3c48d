namespace Client;

/// <summary>
/// Calls the registered components once in each frame and once late in it, the one that came first before the others. The
/// list is walked as it stands, so it may change meanwhile: whoever is added is called in the same pass, and behind a
/// component that leaves, the next one waits a frame.
/// </summary>
[RunOrder(-100, -100)]
public sealed class QVBehaviourMgr : Component
{
    static QVBehaviourMgr? m_instance;

    List<QVBehaviour>? monoBehaviours;

    static QVBehaviourMgr() => App.OnReset(() => m_instance = null);

    public static QVBehaviourMgr? Instance => m_instance;

    public int mbCount => monoBehaviours?.Count ?? 0;

    public void Register(QVBehaviour behaviour)
    {
        if (monoBehaviours != null)
            monoBehaviours.Add(behaviour);
        else
            EngineLog.Error("QVBehaviourMgr: the dispatcher has ended, so a component cannot be registered", behaviour);
    }

    public void UnRegister(QVBehaviour behaviour) => monoBehaviours?.Remove(behaviour);

    protected override void OnCreated()
    {
        m_instance = this;
        Object.KeepAcrossScenes();
        monoBehaviours = [];
    }

    protected override void OnDestroyed()
    {
        monoBehaviours?.Clear();
        monoBehaviours = null;
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < mbCount; i++)
        {
            var behaviour = monoBehaviours![i];
            if (!behaviour.IsAlive() || !behaviour.isReqUpdate)
                continue;
            behaviour.EnsureStarted();
            behaviour.MonoUpdate();
        }
    }

    protected override void OnLateFrame()
    {
        for (int i = 0; i < mbCount; i++)
        {
            var behaviour = monoBehaviours![i];
            if (!behaviour.IsAlive() || !behaviour.isReqLateUpdate)
                continue;
            behaviour.EnsureStarted();
            behaviour.MonoLateUpdate();
        }
    }
}
