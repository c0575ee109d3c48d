using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>What drives state machines of any kind. That of fighters has calls of its own.</summary>
public abstract class AIFSM
{
    public virtual void FSMUpdate() { }

    public virtual void FSMFixedUpdate() { }
}

/// <summary>
/// The state machine of one fighter: what it is doing, and what else it could. What people get wrong: a state is changed through
/// the controller, whose side has rules of its own; a change to the state that holds does nothing.
/// </summary>
public sealed class QVAIFSMMgr : AIFSM
{
    readonly Dictionary<E_AIFSMState, AIFSMState> m_fsmStateDict = [];

    public QVAIFSMMgr(Animator? animator, QVAIController controller, E_AIFSMState state)
    {
        (CurAnimator, CurAICtrl, CurFSMState) = (animator, controller, state);
        Init();
    }

    public Animator? CurAnimator { get; set; }

    public QVAIController CurAICtrl { get; }

    public E_AIFSMState CurFSMState { get; private set; }

    public AIFSMState? CurUnitState { get; private set; }

    public void ChangeState(E_AIFSMState newState, object? stateParams)
    {
        if (CurFSMState == newState)
            return;
        CurUnitState?.OnLeave();
        CurFSMState = newState;
        CurUnitState = GetState(newState);
        if (CurUnitState == null)
            return;
        if (CurAnimator is { IsDestroyed: false, Object.Active: false })
            CurAnimator.Object.SetActive(true);
        CurUnitState.stateParams = stateParams;
        CurUnitState.OnEnter();
    }

    public AIFSMState? GetState(E_AIFSMState state) => TryGetState(state, out var found) ? found : null;

    public bool TryGetState(E_AIFSMState state, [NotNullWhen(true)] out AIFSMState? found)
    {
        if (m_fsmStateDict.TryGetValue(state, out found))
            return true;
        LogUtil.LogError("Get State Failure,Current FSM not exist the state:" + state);
        return false;
    }

    public void AddState(E_AIFSMState state, AIFSMState behaviour)
    {
        if (!m_fsmStateDict.TryAdd(state, behaviour))
            LogUtil.LogError("The state alreay exist and cannot be repeated." + state);
    }

    public void RemoveState(E_AIFSMState state) => TryRemoveState(state);

    public bool TryRemoveState(E_AIFSMState state) => m_fsmStateDict.Remove(state);

    public int StateCount() => m_fsmStateDict.Count;

    /// <summary>Until the state is left. Only idling heeds it.</summary>
    public void PauseState()
    {
        if (CurUnitState != null)
            CurUnitState.isPause = true;
    }

    public void StopState()
    {
        if (CurUnitState != null)
            CurUnitState.isStop = true;
    }

    public void OnUpdate()
    {
        // The check of the animation belongs to the state that held before: a blow that has just begun is not over.
        var state = CurUnitState;
        state?.OnUpdate();
        state?.OnAction();
    }

    /// <inheritdoc cref="AIFSMState.OnFixedUpdate"/>
    public void OnFixedUpdate()
    {
        var state = CurUnitState;
        state?.OnFixedUpdate();
        state?.OnAction();
    }

    public void OnDestroy()
    {
        m_fsmStateDict.Clear();
        (CurUnitState, CurAnimator) = (null, null);
    }

    void Init()
    {
        AIFSMState[] states =
        [
            new MeditateState(this), new PatrolState(this), new ChaseState(this), new DeadState(this), new AttackState(this),
            new MoveTargetState(this), new SearchTargetState(this), new FollowTargetState(this), new SearchSetUpTargetState(this),
            new CombatVictoryState(this), new CombatFailureState(this), new InvinSeckillingState(this),
        ];
        foreach (var state in states)
            AddState(state.FSMState, state);
        ChangeState(E_AIFSMState.Meditate, null);
    }
}
