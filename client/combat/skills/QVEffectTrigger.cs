/*
 * StartFire stores the aim and the kind of flight, and the frame step then moves the object until
 * a touch ends it. Both kinds of touch go through MoveOutAfter, which waits a moment and then lets
 * DelayMoveOutScene stop the movement and drop the object far below the scene. Switching the
 * object off cancels that wait and forgets the targets.
 */
namespace Client;

/// <summary>
/// Moves the effect of a skill: to its target, straight on, or not at all. Whatever it touches on the other side ends its
/// flight. The damage does not depend on it.
/// </summary>
[InContent]
public sealed class QVEffectTrigger : Component
{
    const float AimHeight = 0.5f, AfterParticle = 0.5f, AfterTouch = 0.25f;

    /// <summary>Where it waits for its pool.</summary>
    const float OutOfSight = -10000;

    readonly List<Transform> m_targetList = [];
    E_EffectFireType m_effectFireType;
    float m_radius, m_speed, m_delay, repeatFrequncy;
    Transform? m_owner, m_targetTran;
    bool m_isStart, m_isReadyDes;
    /// <summary>
    /// Taken once in StartFire: a Track effect turns towards the living target but flies to where
    /// it stood then.
    /// </summary>
    Vector3 m_targetPos;
    string? m_targetTag;

    public void StartFire(E_EffectFireType fireType, SceneObject? target, Transform owner, float radius, float speed, float delay,
        float repeatFrequency)
    {
        if (target.IsAlive())
            (m_targetTran, m_targetPos, m_targetTag) = (target.Transform, target.Transform.Position, target.Tag);
        (m_effectFireType, m_owner, m_radius, m_speed, m_delay, repeatFrequncy) = (fireType, owner, radius, speed, delay, repeatFrequency);
        // Point effects are put in place once and need no frame step.
        if (fireType == E_EffectFireType.Point)
            StartPointFire();
        else
            m_isStart = true;
    }

    public void AddTarget(Transform target) => m_targetList.Add(target);

    public bool IsInTargetList(Transform target) => m_targetList.Contains(target);

    public void ClearData()
    {
        m_targetList.Clear();
        (m_targetTran, m_targetPos) = (null, Vector3.Zero);
    }

    protected override void OnFrame()
    {
        if (!m_isStart)
            return;
        // Metres for Line, but a share of the remaining way for Track. At speed 5 and a frame of
        // 0.02 seconds it is 0.1: a tenth of a metre, or a tenth of what is left, so Track slows
        // down as it comes near.
        float part = Clock.Delta * m_speed;
        if (m_effectFireType == E_EffectFireType.Track)
        {
            GameUtil.LookAtTarget(Transform, m_targetTran, smooth: false);
            // The limit of 1 keeps a long frame from carrying it past the target.
            Transform.Position = Vector3.Lerp(Transform.Position, m_targetPos + new Vector3(0, AimHeight, 0), MathF.Min(part, 1));
        }
        else if (m_effectFireType == E_EffectFireType.Line)
        {
            Transform.Move(new Vector3(0, 0, part), ownAxes: true);
        }
    }

    protected override void OnEntered(Collider other)
    {
        // Without this the effect would end on its owner or on the owner's side as it sets out.
        if (m_owner.IsAlive() && other.Object.Tag == m_owner.Object.Tag)
            return;
        MoveOutAfter(AfterTouch);
    }

    protected override void OnDisabled()
    {
        // A call still waiting would move the object after it was switched off.
        CancelCalls(nameof(DelayMoveOutScene));
        ClearData();
    }

    /// <summary>A particle of the effect has met something.</summary>
    [ByName]
    void OnParticleHit(SceneObject? other)
    {
        // Contact without an object counts as a hit too; otherwise only the target's tag does.
        if (other == null || other.Tag == m_targetTag)
            MoveOutAfter(AfterParticle);
    }

    [ByName]
    void DelayMoveOutScene()
    {
        m_isStart = m_isReadyDes = false;
        // Only the height changes and the object stays active, so it is hidden by distance alone.
        Transform.Position = Transform.Position with { Y = OutOfSight };
    }

    void MoveOutAfter(float seconds)
    {
        // The first touch sets the time; later ones neither shorten nor prolong it.
        if (m_isReadyDes)
            return;
        m_isReadyDes = true;
        CallLater(nameof(DelayMoveOutScene), seconds);
    }

    void StartPointFire()
    {
        Transform.Position = m_targetPos;
        Object.SetActive(true);
    }
}
