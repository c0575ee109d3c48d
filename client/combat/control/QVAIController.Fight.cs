namespace Client;

// Skills, the reaction to a hit, and death.
public partial class QVAIController
{
    const float StrikesBackAfter = 0.5f;

    static readonly string[]
        HitEffects = ["HitBlood_1", "HitBlood_2", "HitBlood_3", "HitBlood_4", "HitBlood_5"],
        HitSounds = ["hit_1001", "hit_1002"];

    /// <summary>Tells the unit what it can do.</summary>
    /// <param name="record">Of the class of the unit: it knows the skills.</param>
    public void SetActionList(UnitActionAgent agent, UnitData record)
    {
        unitActionDataList = agent.unitActionDataList;
        m_skillIds = record switch
        {
            PlayerData disciple => disciple.skillIds,
            MonsterData monster => monster.skillIds,
            _ => null,
        };
        ReloadSkillData();
    }

    /// <summary>Gives each blow that the unit can do its skill: those of the record in their order, or else the one that the action names.</summary>
    public void ReloadSkillData()
    {
        SkillMgr.ClearAllSkillData();
        if (unitActionDataList == null)
            return;
        bool hasOwn = m_skillIds is { Length: > 0 };
        int blows = 0;
        UnitActionData? firstAttack = null;
        foreach (var action in unitActionDataList)
        {
            bool isAttack = action.animName?.StartsWith("attack", StringComparison.Ordinal) == true;
            if (!isAttack && action.animName?.StartsWith("skill", StringComparison.Ordinal) != true)
                continue;
            if (isAttack)
                firstAttack ??= action;
            int number = blows++;
            if (!hasOwn)
                LearnSkill(action.skillId, action);
            else if (number < m_skillIds!.Length)
                LearnSkill(m_skillIds[number], action);
        }
        if (hasOwn && blows <= m_skillIds!.Length && firstAttack != null)
            LearnSkill(m_skillIds[^1], firstAttack);
        SkillMgr.ForgetLostSkills();
    }

    /// <summary>Whom the next skill would hit first.</summary>
    public UnitSetUpData? GetFirstFireSkillSetpData()
    {
        int skillId = SkillMgr.GetFirstFireSkillId();
        if (skillId < 1 || SkillMgr.GetSkillData(skillId)?.hurtData is not { } hurt || hurt.targetType == E_SkillTargetType.Self)
            return null;
        List<UnitSetUpData> targets = [];
        FindTargetSetUpData(hurt.targetType, ref targets);
        return targets.Count > 0 ? targets[0] : null;
    }

    /// <summary>For whoever finds no room around the one it hunts.</summary>
    internal SceneObject? FindAnyEnemy()
    {
        List<UnitSetUpData> enemies = [];
        FindTargetSetUpData(E_SkillTargetType.AllEnemy, ref enemies);
        return enemies.Count > 0 ? enemies[Chance.Range(0, enemies.Count)].go.OrNull() : null;
    }

    /// <summary>From now on the unit strikes, at whoever the next skill would hit or who stands at its own place.</summary>
    /// <returns>False when there is nobody.</returns>
    protected bool BeginCombat(E_TeamUnitType enemies)
    {
        IsForceStopAttack = false;
        UpdateHoldGrid();
        SkillMgr.IsCanUpdateDC = true;
        if ((GetFirstFireSkillSetpData() ?? QVCombatMgr.Instance.GetSeqSetUpData(enemies, setUpPos)) is not { } target)
            return false;
        SharingBlackboard.trackGO = target.go;
        return true;
    }

    /// <summary>The unit has noticed an enemy of its own accord, perhaps before anybody began a fight: its skills get ready from now on.</summary>
    internal void GoFor(SceneObject enemy)
    {
        SkillMgr.IsCanUpdateDC = true;
        SharingBlackboard.trackGO = enemy;
        ChangeState(E_AIFSMState.Chasing, null);
    }

    /// <summary>What scenes and searches know the unit by.</summary>
    protected void TakeSide(string layer, string tag, E_UnitType unit, E_ObjectType kind)
    {
        (Object.Layer, Object.Tag) = (Math.Max(Layers.Number(layer), 0), tag);
        (unitType, objectType, isReqLateUpdate) = (unit, kind, true);
    }

    /// <summary>The fight is over for now.</summary>
    public void StopAttackAction()
    {
        CancelCalls(nameof(DelayCheckAttack));
        (IsForceStopAttack, IsBlowOver, IsCanAttack, CoolingAttackSpeed) = (true, true, true, 0);
        if (!IsDead)
            ChangeState(E_AIFSMState.Meditate, null);
    }

    /// <summary>A hit may interrupt what it does.</summary>
    public bool IsCanBreakSkill() => AIFSMMgr.CurFSMState switch
    {
        E_AIFSMState.Attacking => SharingBlackboard.fireSkillId > 0 && SkillMgr.GetSkillData(SharingBlackboard.fireSkillId)?.isCanBreak == true,
        E_AIFSMState.InvinSeckillingState => false,
        _ => true,
    };

    /// <summary>The unit is hit: it stops, bleeds and soon strikes back.</summary>
    /// <param name="isDead">The hit kills it.</param>
    public void DoHitThing(SceneObject? attacker, bool isDead)
    {
        if (!IsCanBreakSkill())
            return;
        // nobody stops on the way to the next wave or where somebody else stands, and whoever stops keeps the place
        var grid = QVCombatGridMgr.Instance;
        bool runsOn = IsPathfinding() && (AIFSMMgr.CurFSMState == E_AIFSMState.MoveTarget
            || AIFSMMgr.CurFSMState == E_AIFSMState.Chasing && !grid.IsMyHoldPos(holdGridIndex, cacheTranform));
        if (!runsOn && AIFSMMgr.CurFSMState is (E_AIFSMState.Chasing or E_AIFSMState.Patrolling))
        {
            ChangeState(E_AIFSMState.Meditate, null);
            if (grid.IsFreeHoldPos(holdGridIndex))
                grid.AddHoldPos(holdGridIndex, cacheTranform);
        }
        if (!isDead && !runsOn && objectType != E_ObjectType.WorldBoss)
            animator.OrNull()?.Fire(Motion.Hit);
        QVCombatMgr.Instance.SpawnCommonEffect(cacheTranform, HitEffects[Chance.Range(0, HitEffects.Length)]);
        QVCombatMgr.Instance.PlayCommonAudio(HitSounds[Chance.Range(0, HitSounds.Length)]);
        if (!isDead && !IsForceStopAttack && !IsCallPending(nameof(DelayCheckAttack)))
            CallLater(nameof(DelayCheckAttack), StrikesBackAfter);
    }

    /// <summary>The unit falls. The run is told once; whoever aims at it, each time.</summary>
    public void DoDeadThing()
    {
        MsgEvent.Broadcast(Event_Name.OnCharDead, Object);
        if (IsDead)
            return;
        IsDead = true;
        ChangeState(E_AIFSMState.Dead, null);
        var (notice, side) = unitType switch
        {
            E_UnitType.Monster => (Event_Name.OnTranscriptMonsterDead, E_TeamUnitType.Monster),
            E_UnitType.Player => (Event_Name.OnTranscriptPlayerDead, E_TeamUnitType.Player),
            E_UnitType.Robot => (Event_Name.OnRobotDead, E_TeamUnitType.Robot),
            _ => ("", E_TeamUnitType.None),
        };
        ResetInfo();
        if (side == E_TeamUnitType.None)
            return;
        QVCombatMgr.Instance.UpdateSetUpUnitDead(side, setUpPos);
        // The last of a side ends the run, and whoever hears of it may begin the next one.
        MsgEvent.Broadcast(notice, Object);
    }

    [ByName]
    void DelayCheckAttack()
    {
        SkillMgr.IsCanUpdateDC = true; // whoever is struck fights
        if (AIFSMMgr.CurFSMState == E_AIFSMState.Meditate && IsCanAttack && !IsPauseCombat)
            ChangeState(E_AIFSMState.Chasing, null);
    }

    /// <summary>Forgets the fight.</summary>
    protected void ResetInfo()
    {
        CancelCalls(nameof(DelayCheckAttack));
        SharingBlackboard.ResetInfo();
        ReloadSkillData();
        buffs.ClearSkillBuff();
        IsPauseCombat = IsForceStopAttack = false;
        (IsCanAttack, CoolingAttackSpeed) = (true, 0);
    }

    /// <summary>The dead stay where they are, and whoever has not fought yet does not begin when the others go on.</summary>
    void OnPauseCombat(bool isPause)
    {
        IsPauseCombat = isPause;
        if (!IsDead && (isPause || SkillMgr.IsCanUpdateDC && !IsForceStopAttack))
            ChangeState(isPause ? E_AIFSMState.Meditate : E_AIFSMState.Chasing, null);
    }

    void LearnSkill(int skillId, UnitActionData action)
    {
        if (QVConfigMgr.Instance.GetSkillData(skillId) is not { } skill)
            return;
        SkillMgr.AddSkillData(skill);
        SkillMgr.AddSkillId(skill.skillId, action.animName!);
    }
}
