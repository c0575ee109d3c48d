namespace Client;

/// <summary>Somebody who walks about and greets nobody. A behaviour tree leads him.</summary>
[InContent, LuaBound]
public sealed class RambleNpcCombatCtrl : NpcCombatCtrl
{
    static readonly List<Vector3>
        YardFrom = [new(-24.2f, 0.04f, -38.1f), new(-38.96f, -9.14f, 61.3f)],
        YardTo = [new(24.8f, 0.04f, 14.6f), new(-31.86f, -9.14f, 80)];

    TreeOwner? m_behaviourTreeOwner;

    public override void OnAwake()
    {
        base.OnAwake();
        objectType = E_ObjectType.RambleNPC;
    }

    /// <summary>Begins to walk about.</summary>
    /// <param name="minVecList">With the other list the corners of the boxes he walks in; without one of them, the yard.</param>
    public void StartRambleAction(List<Vector3>? minVecList, List<Vector3>? maxVecList, IgnoreAxis ignoreAxis, bool isCanRun)
    {
        if (!Object.ActiveInScene)
            return;
        if (minVecList is not { Count: > 0 } || maxVecList is not { Count: > 0 })
            (minVecList, maxVecList) = (YardFrom, YardTo);
        var owner = m_behaviourTreeOwner = m_behaviourTreeOwner.OrNull() ?? Object.GetOrAdd<TreeOwner>();
        if (owner.Tree != null)
        {
            StartExcuteAI(owner, minVecList, maxVecList, ignoreAxis, isCanRun);
            return;
        }
        LuaHelper.GetPlayerAIManager()!.LoadAI(QVAIUtil.GetAIResName(E_AIType.RambleNPC), asset =>
        {
            if (asset is not BehaviourTree tree || !owner.IsAlive())
                return;
            owner.Tree ??= tree;
            StartExcuteAI(owner, minVecList, maxVecList, ignoreAxis, isCanRun);
        });
    }

    /// <summary>Walks about no more.</summary>
    public void StopExcuteAI()
    {
        CancelCalls(nameof(LookElsewhere));
        m_behaviourTreeOwner.OrNull()?.StopTree();
    }

    /// <summary>Told by his tree. Where no way leads he does not go; after a while he thinks of another place.</summary>
    [ByName]
    void OnFindAITargetPathError(bool isError)
    {
        if (!isError)
            return;
        StopExcuteAI();
        CallLater(nameof(LookElsewhere), 3);
    }

    [ByName]
    void LookElsewhere() => m_behaviourTreeOwner.OrNull()?.StartTree();

    static void StartExcuteAI(TreeOwner owner, List<Vector3> minVecList, List<Vector3> maxVecList, IgnoreAxis ignoreAxis, bool isCanRun)
    {
        if (owner.IsRunning)
            return;
        owner.CacheCurBehaviour();
        var board = owner.Tree!.LocalBoard;
        board.Set("MinVectorList", minVecList);
        board.Set("MaxVectorList", maxVecList);
        board.Set("MoveTargetPos", Vector3.Zero);
        board.Set("RandomCanValue", 0);
        board.Set("IsStartMove", false);
        board.Set("IsWalk", true);
        board.Set("IgnoreAxis", ignoreAxis);
        board.Set("IsCanRun", isCanRun);
        owner.StartAndTick();
    }
}
