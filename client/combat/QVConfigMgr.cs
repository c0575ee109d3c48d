namespace Client;

/// <summary>The configuration of fights.</summary>
public sealed partial class QVConfigMgr : SingletonClass<QVConfigMgr>
{
    readonly Dictionary<int, UnitSkillData> m_skillDataDict = [];

    /// <summary>The first record of an id holds.</summary>
    public void AddSkillData(int skillId, UnitSkillData record) => m_skillDataDict.TryAdd(skillId, record);

    public UnitSkillData? GetSkillData(int skillId) => m_skillDataDict.GetValueOrDefault(skillId);
}
