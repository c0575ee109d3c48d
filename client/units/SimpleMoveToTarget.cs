namespace Client;

/// <summary>
/// Leads an object straight to a point, through whatever stands there, and tells once that it has come. Speed and arrival
/// distance follow the scale of time, on top of the game's clock.
/// </summary>
[InContent, LuaBound]
public sealed class SimpleMoveToTarget : Component
{
    const string WalkParameter = "bWalk";

    /// <summary>Gets <see cref="destionGridIndex"/>, the target angles and the object itself, and is then forgotten.</summary>
    public Action<int, Vector3, SceneObject>? OnFinishPath;

    public Action? OnStartPath, OnStopPath;

    /// <summary>The angles reported on arrival; the object is not turned.</summary>
    public float targetRotX = -1, targetRotY = -1, targetRotZ = -1;

    Animator? m_anim;
    bool m_isEnablePath, m_isStartNv, m_isPlayWalk;

    public Vector3 destination { get; set; }

    /// <summary>The cell reported on arrival.</summary>
    public int destionGridIndex { get; set; }

    /// <summary>World units a second.</summary>
    public float moveSpeed { get; set; } = 2;
    /// <summary>Kept for the scripts.</summary>
    public float rotSpeed { get; set; } = 20;
    /// <summary>So near counts as there, in world units.</summary>
    public float stopDistance { get; set; } = 0.2f;

    /// <summary>It has come to the end of its last way.</summary>
    internal bool HasArrived { get; private set; }

    /// <summary>Sets off to a point, or to destination.</summary>
    /// <param name="isPlayWalk">Its animator walks meanwhile.</param>
    public void StartMove(Vector3 destination, bool isPlayWalk)
    {
        this.destination = destination;
        StartMove(isPlayWalk);
    }

    public void StartMove(bool isPlayWalk) => (m_isPlayWalk, m_isEnablePath, m_isStartNv, HasArrived) = (isPlayWalk, true, true, false);

    /// <summary>Stops on the way. Whoever walks keeps his walk, since the next way may begin at once.</summary>
    public void StopMove()
    {
        m_isEnablePath = m_isStartNv = false;
        OnStopPath?.Invoke();
    }

    protected override void OnFirstFrame() => m_anim = Object.Get<Animator>();

    protected override void OnFrame()
    {
        if (!m_isEnablePath)
            return;
        if (m_isStartNv && OnStartPath != null)
        {
            m_isStartNv = false;
            OnStartPath();
        }
        if (m_isPlayWalk && m_anim.IsAlive() && !m_anim.GetBool(WalkParameter))
            m_anim.Set(WalkParameter, true);

        var way = destination - Transform.Position;
        if (way != Vector3.Zero)
            Transform.Rotation = Maths.Facing(way);
        Transform.Position = Maths.Towards(Transform.Position, destination, moveSpeed * Clock.Scale * Clock.Delta);
        if (Vector3.Distance(Transform.Position, destination) <= stopDistance * Clock.Scale)
            Arrive();
    }

    void Arrive()
    {
        (m_isEnablePath, HasArrived) = (false, true);
        if (m_isPlayWalk && m_anim.IsAlive())
            m_anim.Set(WalkParameter, false);
        var finished = OnFinishPath;
        OnFinishPath = null;
        finished?.Invoke(destionGridIndex, new Vector3(targetRotX, targetRotY, targetRotZ), Object);
    }
}
