namespace Client;

/// <summary>The skills, which stay for the whole run, and what is seen and heard of them, which each fight brings anew.</summary>
public sealed class QVConfigMgr : SingletonClass<QVConfigMgr>
{
    readonly Dictionary<int, UnitSkillData> m_skillDataDict = [];
    readonly Dictionary<int, SkillEffectMapData> m_skillEffectMapDict = [];

    /// <summary>The first record of an id holds.</summary>
    public void AddSkillData(int skillId, UnitSkillData actionData) => m_skillDataDict.TryAdd(skillId, actionData);

    public void RemoveSkillData(int skillId) => m_skillDataDict.Remove(skillId);

    public UnitSkillData? GetSkillData(int skillId) => m_skillDataDict.GetValueOrDefault(skillId);

    public Dictionary<int, UnitSkillData> GetAllSkillData() => m_skillDataDict;

    public void ResetSkillEffectMapData(SkillEffectMapAgent? mapAgent)
    {
        if (mapAgent == null)
            return;
        ClearEffectMap();
        foreach (var row in mapAgent.mapDataList)
            AddSkillEffectMapData(row.skillId, row);
    }

    /// <summary>The first row of an id holds.</summary>
    public void AddSkillEffectMapData(int skillId, SkillEffectMapData mapData) => m_skillEffectMapDict.TryAdd(skillId, mapData);

    public void RemoveSkillEffectMapData(int skillId) => m_skillEffectMapDict.Remove(skillId);

    public Dictionary<int, SkillEffectMapData> GetAllSkillEffectMapData() => m_skillEffectMapDict;

    public string GetSkillEffectName(int skillId) => m_skillEffectMapDict.GetValueOrDefault(skillId)?.effectName ?? "";

    public string GetSkillSoundName(int skillId) => m_skillEffectMapDict.GetValueOrDefault(skillId)?.soundName ?? "";

    public void ClearEffectMap() => m_skillEffectMapDict.Clear();
}
