namespace Client;

/// <summary>What a fighter is doing.</summary>
[LuaBound]
public enum E_AIFSMState : sbyte
{
    None = 0,
    /// <summary>Stands idle: where everybody begins and falls back to.</summary>
    Meditate = 1,
    Patrolling = 2, Chasing = 3, Attacking = 4, Dead = 5,
    /// <summary>Runs to a point.</summary>
    MoveTarget = 6,
    FollowTarget = 7,
    /// <summary>Looks for the nearest enemy.</summary>
    SearchTarget = 8,
    /// <summary>Looks for an enemy in the line-up.</summary>
    SearchSetUpTarget = 9,
    CombatVictory = 10, CombatFailure = 11,
    /// <summary>Strikes all enemies down at once.</summary>
    InvinSeckillingState = 12,
}

/// <summary>What can lead from one state to another.</summary>
public enum E_AIStateTransition : sbyte { SeeEnemy = 0, ReachEnemy = 1, LostEnemy = 2, NoHealth = 3 }

/// <summary>
/// One thing that a fighter can be doing. The object is made once and used again at every entry. What people get wrong: after
/// <see cref="ChangeState"/> the state has been left already, so its caller returns; a change that was armed is lost on leaving.
/// </summary>
public abstract class AIFSMState(QVAIFSMMgr fsmMgr, E_AIFSMState fsmState)
{
    /// <summary>Seconds since the state was entered, or since its last timed change.</summary>
    protected float elapsedTime;
    /// <summary>When the armed change comes, by the same clock; 0 for none.</summary>
    protected float stayMaxTime;
    protected E_AIFSMState prepareChangeState;
    protected bool isStopActionCheck;

    readonly Dictionary<E_AIStateTransition, E_AIFSMState> stateMap = [];

    public E_AIFSMState FSMState { get; } = fsmState;

    public bool isPause { get; set; }

    public bool isStop { get; set; }

    /// <summary>What came with the change that led here.</summary>
    public object? stateParams { get; set; }

    protected QVAIController Me => fsmMgr.CurAICtrl;

    protected QVSharingBlackboard Board => fsmMgr.CurAICtrl.SharingBlackboard;

    protected Animator? Body => fsmMgr.CurAnimator.OrNull();

    /// <summary>In the middle of a blow, or reeling from one: it would glide over the ground in that pose.</summary>
    protected bool IsBusy => Body is { } body
        && (body.GetBool(Motion.Hit) || body.IsEntering(Motion.HitState) || body.HasTag(Motion.BusyTag) && !body.IsChanging());

    public virtual void OnEnter() { }

    public virtual void OnUpdate()
    {
        UpdateElapsedTime();
        if (stayMaxTime <= 0 || elapsedTime < stayMaxTime)
            return;
        elapsedTime = stayMaxTime = 0;
        if (prepareChangeState != E_AIFSMState.None)
            ChangeState(prepareChangeState);
    }

    /// <summary>For machines that are driven in steps of equal length. The game's own fighters go with the frames.</summary>
    public virtual void OnFixedUpdate() { }

    /// <summary>Looks at what the animator does. It runs after <see cref="OnUpdate"/> even when that has left the state.</summary>
    public virtual void OnAction() { }

    /// <summary>Arms a change, in the states that know one. A change that is armed already is replaced.</summary>
    public virtual void DelayChangeState(E_AIFSMState state, float delay) { }

    /// <summary>The same after at least a second, and at most so many.</summary>
    public virtual void RandomDelayChangeState(E_AIFSMState state, float range) { }

    public virtual void OnLeave()
    {
        elapsedTime = stayMaxTime = 0;
        isPause = isStop = isStopActionCheck = false;
        prepareChangeState = E_AIFSMState.None;
    }

    /// <summary>A way was found, and the unit sets off.</summary>
    public virtual void OnStartPath(bool isSerachPathFinish) { }

    /// <summary>The unit stops, or no way was found.</summary>
    public virtual void OnStopPath(bool isFinishStop) { }

    /// <summary>The unit is there.</summary>
    public virtual void OnFinishPath() { }

    /// <summary>By the rules of the unit's side, which may choose another state.</summary>
    public void ChangeState(E_AIFSMState state) => Me.ChangeState(state, null);

    /// <summary>Notes where something leads from here. The first note of a kind holds; the states themselves decide without them.</summary>
    public void AddTransition(E_AIStateTransition transition, E_AIFSMState state) => stateMap.TryAdd(transition, state);

    public void DeleteTransition(E_AIStateTransition transition) => stateMap.Remove(transition);

    public void UpdateElapsedTime() => elapsedTime += Clock.Delta;

    public void Log(string content) => LogUtil.Log($"【{Me.Object}】->{fsmMgr.CurFSMState}:{content}");

    protected void Arm(E_AIFSMState state, float delay) => (prepareChangeState, stayMaxTime) = (state, elapsedTime + delay);

    /// <summary>The pose is wanted, or any, and the model has its clip.</summary>
    protected bool CanPose(string clip) =>
        (stateParams?.ToString() is not { Length: > 0 } wanted || wanted == clip) && GameUtil.IsHasAnimClip(Me.animator, clip);

    /// <summary>On the unit, and on the mount that carries it.</summary>
    protected void SetMotion(int parameter, bool value)
    {
        Body?.Set(parameter, value);
        Me.rideAnimator.OrNull()?.Set(parameter, value);
    }

    protected void SetMotion(int parameter, int value)
    {
        Body?.Set(parameter, value);
        Me.rideAnimator.OrNull()?.Set(parameter, value);
    }
}
