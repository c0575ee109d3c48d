namespace Client;

/// <summary>
/// Leads one unit through a fight; what it can do has files of its own, and each side a class of its own. What people get wrong:
/// the unit's model must stand below it before it is added; a unit out of a pool is told by <see cref="Init"/> that it lives again;
/// everybody but the states themselves changes the state by <see cref="ChangeState"/>, which knows the rules of the side.
/// </summary>
[LuaBound]
public partial class QVAIController : QVBehaviour
{
    const float BreathTime = 2.5f;

    public string uuid = "";
    /// <summary>Its place in the line-up, from 1.</summary>
    public int setUpPos;
    /// <summary>The cell on which it stands.</summary>
    public int holdGridIndex;
    /// <summary>The cell on which it appeared.</summary>
    public int initHoldIndex;
    /// <summary>The enemies are disciples too.</summary>
    public bool isPVP;
    public E_UnitType unitType = E_UnitType.None;
    public E_ObjectType objectType;
    public Transform cacheTranform = null!;
    public Animator? animator;
    /// <summary>That of the mount, while it rides.</summary>
    public Animator? rideAnimator;
    /// <summary>What the unit can do. It belongs to the asset.</summary>
    public List<UnitActionData>? unitActionDataList;
    /// <summary>What walks it.</summary>
    public MoveToTargetPos moveToTarget = null!;
    /// <summary>Those of its record, in the order of its actions.</summary>
    public int[]? m_skillIds;
    /// <summary>As of the end of the last frame.</summary>
    public E_AIFSMState fsmState;
    /// <summary>What it did before.</summary>
    public E_AIFSMState preFsmState;
    /// <summary>Called at the end of each way, until somebody takes it out.</summary>
    public Action? onFinishPathCallback;

    protected readonly Listeners listeners = new();

    QVBuffMgr buffs = null!;
    Transform? modelTran;

    /// <summary>Somebody has ended the fight for this unit; the next one begins it again.</summary>
    public bool IsForceStopAttack { get; protected set; }

    /// <summary>The end of the fight has caught the unit in the middle of a blow. That one hits nobody, the next one does.</summary>
    internal bool IsBlowOver { get; set; }

    /// <summary>It has caught its breath since the last blow.</summary>
    public bool IsCanAttack { get; protected set; } = true;

    /// <summary>Somebody holds the fight: see Util.PauseAllUnitCombat.</summary>
    public bool IsPauseCombat { get; private set; }

    public bool IsDead { get; private set; }

    /// <summary>Seconds until the next blow.</summary>
    public float CoolingAttackSpeed { get; protected set; }

    /// <summary>What its states tell each other.</summary>
    public QVSharingBlackboard SharingBlackboard { get; private set; } = null!;

    /// <summary>Chooses and plays its blows.</summary>
    public QVSkillMgr SkillMgr { get; private set; } = null!;

    /// <summary>Runs its states.</summary>
    public QVAIFSMMgr AIFSMMgr { get; private set; } = null!;

    /// <summary>Called by the host before the unit's first frame.</summary>
    public virtual void OnStart() { }

    /// <summary>For the host; scripts have no use for it.</summary>
    public virtual void Enable() { }

    protected virtual void Disable() { }

    /// <summary>Lets it do something else, as far as its side allows.</summary>
    /// <param name="stateParams">For the poses at the end of a fight, the name of the clip.</param>
    public virtual void ChangeState(E_AIFSMState state, object? stateParams) { }

    /// <summary>A blow has been struck: the unit catches its breath.</summary>
    public virtual void UpdateAttackSpeed()
    {
        if (AIFSMMgr.CurFSMState == E_AIFSMState.Attacking)
            (IsCanAttack, CoolingAttackSpeed) = (false, BreathTime);
    }

    /// <summary>Makes a unit new, be it loaded or out of a pool.</summary>
    /// <param name="unitType">None keeps that of its side.</param>
    public void Init(string uuid, int setUpPos, E_UnitType unitType)
    {
        (this.uuid, this.setUpPos) = (uuid, setUpPos);
        IsDead = SkillMgr.IsCanUpdateDC = false;
        ResetInfo();
        UpdateHoldGrid();
        initHoldIndex = holdGridIndex;
        if (unitType != E_UnitType.None)
            this.unitType = unitType;
    }

    public void SetCombatRideInfo(Transform rideTran) => SetCombatRideInfo(rideTran, rideTran.Object.Get<Animator>());

    /// <summary>The unit sits on something that walks in its place.</summary>
    public void SetCombatRideInfo(Transform rideTran, Animator? _rideAnimator) =>
        (moveToTarget.cacheTransform, rideAnimator) = (rideTran, _rideAnimator);

    /// <summary>It walks by itself again.</summary>
    public void ClearCombatRideInfo() => (moveToTarget.cacheTransform, rideAnimator) = (cacheTranform, null);

    protected virtual void AddListener()
    {
        SharingBlackboard.OnEffectFire += OnEffectFire;
        SharingBlackboard.OnAudioFire += OnAudioFire;
        listeners.On<bool>(Event_Name.OnPauseCombat, OnPauseCombat);
    }

    void RemoveListener()
    {
        SharingBlackboard.OnEffectFire -= OnEffectFire;
        SharingBlackboard.OnAudioFire -= OnAudioFire;
        listeners.End();
    }

    protected override void OnCreated()
    {
        buffs = new QVBuffMgr(EffectBuffState);
        cacheTranform = Transform;
        modelTran = animator.OrNull()?.Transform ?? Transform.Find("Model");
        animator = modelTran?.Object.Get<Animator>();
        SharingBlackboard = (modelTran ?? Transform).Object.GetOrAdd<QVSharingBlackboard>();
        SharingBlackboard.owner = cacheTranform;
        SharingBlackboard.SetAIController(this);
        SharingBlackboard.ResetInfo();
        moveToTarget = Object.GetOrAdd<MoveToTargetPos>();
        if (Object.Get<CharacterCapsule>() == null)
        {
            var capsule = Object.Add<CharacterCapsule>();
            (capsule.Radius, capsule.Height, capsule.Centre) = (0.25f, 1.5f, new Vector3(0, 0.75f, 0));
        }
        SkillMgr = new QVSkillMgr(this);
        AIFSMMgr = new QVAIFSMMgr(animator, this, E_AIFSMState.None);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Enable();
        AddListener();
        moveToTarget.OnFinishPath += OnFinishPath;
        moveToTarget.OnStartPath += OnStartPath;
        moveToTarget.OnStopPath += OnStopPath;
        moveToTarget.objectType = objectType;
        if (modelTran is { } model)
            Passers.Add(cacheTranform, model);
    }

    protected override void OnFirstFrame()
    {
        OnStart();
        IsCanAttack = true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        (fsmState, preFsmState) = (E_AIFSMState.Meditate, E_AIFSMState.None);
        ChangeState(E_AIFSMState.Meditate, null);
        Disable();
        RemoveListener();
        moveToTarget.OnFinishPath -= OnFinishPath;
        moveToTarget.OnStartPath -= OnStartPath;
        moveToTarget.OnStopPath -= OnStopPath;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ResetInfo();
        AIFSMMgr.OnDestroy();
        SkillMgr.OnDestroy();
    }

    public override void MonoUpdate()
    {
        if (AIFSMMgr.CurFSMState != E_AIFSMState.Attacking)
            UpdateHoldGrid();
        buffs.OnUpdate();
    }

    /// <summary>A unit that fails holds up nobody behind it.</summary>
    public override void MonoLateUpdate() => Guard.Run("The mind of a fighter failed", static fighter => fighter.OnLateUpdate(), this);

    /// <summary>The state goes on, skills cool down, and whoever has caught its breath goes for its target again.</summary>
    void OnLateUpdate()
    {
        if (IsLandification)
            return;
        AIFSMMgr.OnUpdate();
        fsmState = AIFSMMgr.CurFSMState;
        SkillMgr.UpdateCD();
        if (IsCanAttack)
            return;
        CoolingAttackSpeed -= Clock.Delta;
        if (CoolingAttackSpeed > 0)
            return;
        (IsCanAttack, CoolingAttackSpeed) = (true, 0);
        if (!IsForceStopAttack && !IsPauseCombat && AIFSMMgr.CurFSMState is not (E_AIFSMState.Dead or E_AIFSMState.MoveTarget))
            ChangeState(E_AIFSMState.Chasing, null);
    }
}
