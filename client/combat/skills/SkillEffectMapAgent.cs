namespace Client;

/// <summary>What is seen and heard of each skill.</summary>
[InContent]
public sealed class SkillEffectMapAgent : DataAsset
{
    public List<SkillEffectMapData> mapDataList = [];
}

public sealed class SkillEffectMapData
{
    public string? skillName;
    public int skillId;
    public string effectName = "", soundName = "";
}
