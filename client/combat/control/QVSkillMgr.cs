namespace Client;

// From a skill to the number over the head of whoever it hits:
//  1. QVAIController.Fight gives the unit its skills, and each the clip that shows it. UpdateCD, below, counts until one is ready.
//  2. states/ChaseState takes the first that is, and goes to where it reaches an enemy. states/AttackState plays the clip.
//  3. At the moment of the blow the clip raises OnEffectFire. QVAIController.Damage hears it and works out who is hit, and how hard.
//  4. field/QVCombatMgr.Effects shows the effect, waits while it flies, and raises OnReceiveObjectDamage for everybody whom it hits.
//  5. fighters/CombatUnitCtrl.Hits hears that, takes the hit points off, and asks ui/DamageTextMgr for the number.

/// <summary>
/// The skills of one unit, and which of them are ready. Two units with the same skill share its record, but each counts for itself.
/// </summary>
public sealed class QVSkillMgr(QVAIController m_aiController)
{
    const float Milliseconds = 0.001f;

    sealed class Skill(UnitSkillData record)
    {
        public readonly UnitSkillData Record = record;
        /// <summary>Seconds until its first use, and until the next.</summary>
        public float StartsIn = record.startTime * Milliseconds, CoolsFor;

        public bool IsReady => StartsIn <= 0 && CoolsFor <= 0;
    }

    readonly List<Skill> m_skillDataList = [];
    readonly Dictionary<int, string> m_skillIdDict = [];

    /// <summary>The one that has waited longest first.</summary>
    readonly List<int> m_canFireSkillList = [];

    /// <summary>The unit fights, so its skills get ready.</summary>
    public bool IsCanUpdateDC { get; set; }

    public void AddSkillData(UnitSkillData? record)
    {
        if (record == null)
        {
            LogUtil.LogError("QVSkillMgr.AddSkillData:You try to add an null skillData!" + m_aiController);
            return;
        }
        if (Find(record.skillId) != null)
            return;
        var skill = new Skill(record);
        m_skillDataList.Add(skill);
        if (skill.IsReady)
            EnqueueCanFireSkill(record.skillId);
    }

    /// <summary>The first clip of a skill holds.</summary>
    public void AddSkillId(int skillId, string animName) => m_skillIdDict.TryAdd(skillId, animName);

    /// <summary>What is ready stays so until <see cref="ForgetLostSkills"/>.</summary>
    public void ClearAllSkillData()
    {
        m_skillDataList.Clear();
        m_skillIdDict.Clear();
    }

    /// <summary>Takes those out of the ready ones that the unit has no longer.</summary>
    internal void ForgetLostSkills() => m_canFireSkillList.RemoveAll(id => Find(id) == null);

    public void RemoveSkillData(UnitSkillData record) => m_skillDataList.RemoveAll(skill => skill.Record == record);

    public void RemoveSkillId(int skillId) => m_skillIdDict.Remove(skillId);

    public UnitSkillData? GetSkillData(int skillId)
    {
        if (Find(skillId) is { } skill)
            return skill.Record;
        EngineLog.Error($"传入的技能id有误，找不到对应的技能数据。{skillId}    {m_aiController}");
        return null;
    }

    /// <summary>The short name of the clip.</summary>
    public string GetSkillAnimName(int skillId)
    {
        if (m_skillIdDict.TryGetValue(skillId, out string? animName))
            return animName;
        EngineLog.Error("在技能ID字典中找不到对应的动画类型，请检查是否配置了技能对应的动画文件：" + skillId);
        return "";
    }

    /// <summary>0 when none is ready.</summary>
    public int GetFirstFireSkillId()
    {
        if (m_skillDataList.Count == 0)
            m_aiController.ReloadSkillData();
        return m_canFireSkillList.Count > 0 ? m_canFireSkillList[0] : 0;
    }

    public int CanFireSkillId() => GetFirstFireSkillId();

    /// <summary>One that is ready and reaches so far.</summary>
    internal UnitSkillData? FindReadySkill(int distance)
    {
        foreach (int id in m_canFireSkillList)
        {
            if (Find(id)?.Record is { } skill && skill.atkDistance >= distance)
                return skill;
        }
        return null;
    }

    /// <summary>Any but the last one, unless it is the only one; 0 without skills.</summary>
    public int GetRandomSkillId() => m_skillDataList.Count == 0 ? 0 : m_skillDataList[Chance.Range(0, m_skillDataList.Count - 1)].Record.skillId;

    public int GetSkillDataCount() => m_skillDataList.Count;

    /// <summary>The skill has been used. One that needs no rest goes behind the others that are ready.</summary>
    public void SetSkillCDTime(int skillId)
    {
        if (Find(skillId) is not { CoolsFor: <= 0 } skill)
            return;
        skill.CoolsFor = skill.Record.cooldownTime * Milliseconds;
        m_canFireSkillList.Remove(skillId);
        if (skill.CoolsFor <= 0)
            EnqueueCanFireSkill(skillId);
    }

    public void UpdateCD()
    {
        if (!IsCanUpdateDC)
            return;
        // A skill that gets ready may strike, and a blow may change the list.
        for (int i = 0; i < m_skillDataList.Count; i++)
        {
            var skill = m_skillDataList[i];
            if (skill.IsReady)
                continue;
            skill.StartsIn = Math.Max(skill.StartsIn - Clock.Delta, 0);
            skill.CoolsFor = Math.Max(skill.CoolsFor - Clock.Delta, 0);
            if (!skill.IsReady)
                continue;
            EnqueueCanFireSkill(skill.Record.skillId);
            CheckCanAttack();
        }
    }

    public static bool IsSameNodeSkill(int configId, int skillId) =>
        QVConfigMgr.Instance.GetSkillData(configId) is { } one && QVConfigMgr.Instance.GetSkillData(skillId) is { } other && one.nodeId == other.nodeId;

    public void OnDestroy()
    {
        ClearAllSkillData();
        m_canFireSkillList.Clear();
        IsCanUpdateDC = false;
    }

    Skill? Find(int skillId)
    {
        foreach (var skill in m_skillDataList)
        {
            if (skill.Record.skillId == skillId)
                return skill;
        }
        return null;
    }

    void EnqueueCanFireSkill(int skillId)
    {
        if (!m_canFireSkillList.Contains(skillId))
            m_canFireSkillList.Add(skillId);
    }

    /// <summary>Whoever stands about strikes as soon as a skill is ready.</summary>
    void CheckCanAttack()
    {
        if (!m_aiController.IsAlive() || !m_aiController.IsCanAttack || m_aiController.IsForceStopAttack || m_aiController.IsPauseCombat)
            return;
        if (m_aiController.AIFSMMgr.CurFSMState is E_AIFSMState.Chasing or E_AIFSMState.Attacking or E_AIFSMState.Dead
            or E_AIFSMState.MoveTarget or E_AIFSMState.InvinSeckillingState)
            return;
        m_aiController.SharingBlackboard.fireSkillId = GetFirstFireSkillId();
        m_aiController.StopNav();
        m_aiController.AIFSMMgr.ChangeState(E_AIFSMState.Attacking, null);
    }
}
