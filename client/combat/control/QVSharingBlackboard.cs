namespace Client;

/// <summary>
/// What a fighter's states share: whom it hunts, whom it follows, which skill it strikes with. It sits on the model, where the
/// clips tell it when a blow lands.
/// </summary>
[InContent]
public sealed class QVSharingBlackboard : Component
{
    /// <summary>The unit; this component is on its model.</summary>
    public Transform? owner;
    public float followDistance, followSpeed;
    /// <summary>The skill of the last blow; 0 for none.</summary>
    public int fireSkillId;
    public float runSpeed = 8, walkSpeed = 4, stopDistance = 0.3f;

    readonly Listeners listeners = new();
    QVAIController? m_trackAIController, m_myAIController;

    /// <summary>Told the name of the clip in which the blow lands, or sounds.</summary>
    public event Action<string>? OnEffectFire, OnAudioFire;

    /// <summary>Whom it hunts.</summary>
    public SceneObject? trackGO
    {
        get;
        set
        {
            if (field != value)
                m_trackAIController = null;
            field = value;
        }
    }

    public SceneObject? followGO { get; set; }

    /// <summary>The mind of the one it hunts.</summary>
    public QVAIController? TrackAIController
    {
        get => m_trackAIController ??= trackGO.OrNull()?.Get<QVAIController>();
        set => m_trackAIController = value;
    }

    public bool IsHasTrackGo() => trackGO is { IsDestroyed: false, ActiveInScene: true };

    /// <summary>Over the ground; 0 when it hunts nobody.</summary>
    public float TrackDistance()
    {
        if (!IsHasTrackGo() || !owner.IsAlive())
            return 0;
        var way = trackGO!.Transform.Position - owner.Position;
        return new Vector2(way.X, way.Z).Length();
    }

    /// <summary>The unit holds its cell, and the one it hunts is within so many cells.</summary>
    public bool IsArriedTrackDistance(int distance)
    {
        if (!IsHasTrackGo())
            return false;
        if (TrackAIController is not { } target)
        {
            LogUtil.LogError($"IsArriedTrackDistance：Track target aiController is null:{trackGO}   {trackGO!.Get<QVRobotAIController>()}");
            LogUtil.LogError($"My go:{Transform.Parent}   {m_myAIController}");
            return false;
        }
        if (m_myAIController is not { } me)
        {
            LogUtil.LogError($"IsArriedTrackDistance：aiController is null:{Transform.Parent}");
            LogUtil.LogError($"Try Get Ai Controller:{Transform.Parent?.Object.Get<QVAIController>()}");
            return false;
        }
        return QVCombatGridMgr.Instance.IsArrivedTargetDistance(me.holdGridIndex, target.holdGridIndex, distance, me.cacheTranform);
    }

    public void SetAIController(QVAIController controller) => m_myAIController = controller;

    public void ResetInfo() => (trackGO, followGO, fireSkillId) = (null, null, 0);

    protected override void OnFirstFrame() => listeners.On<SceneObject>(Event_Name.OnCharDead, OnCharDead);

    protected override void OnDestroyed() => listeners.End();

    void OnCharDead(SceneObject fallen)
    {
        if (fallen == trackGO)
            trackGO = null;
        if (fallen == followGO)
            followGO = null;
    }

    [ByName]
    void OnEffectFireEvent(string animName) => OnEffectFire?.Invoke(animName);

    [ByName]
    void OnAudioFireEvent(string animName) => OnAudioFire?.Invoke(animName);
}
