using System.Collections.Frozen;

namespace Client;

/// <summary>One line of a table of activities: how likely it is drawn, in percent, and for how many seconds it then rests.</summary>
public readonly record struct AICooldownData(E_AIType aiType, int probaValue, int coolTime);

/// <summary>Helpers for the disciples' activities: the draw, their trees' names, and random places in the school.</summary>
public static partial class QVAIUtil
{
    static readonly FrozenDictionary<E_AIType, string> m_aiGraphAssetNames = new[]
    {
        E_AIType.BuyElixir, E_AIType.BuyPet, E_AIType.BuyProtect, E_AIType.BuyTrump, E_AIType.BuyWeapon, E_AIType.Dancing, E_AIType.ExperRisk,
        E_AIType.Healing, E_AIType.HuangHua, E_AIType.JoinTeam, E_AIType.LearSkill, E_AIType.PlaySword, E_AIType.Ramble, E_AIType.Ride,
        E_AIType.SaleItem, E_AIType.DaZuo, E_AIType.ForceBuy, E_AIType.RambleNPC, E_AIType.MoveOutIndoor, E_AIType.BuyXuanXingShi, E_AIType.Doorman,
    }.ToFrozenDictionary(type => type, type => "ai_" + type);

    /// <summary>The behaviour tree of an activity.</summary>
    public static string GetAIResName(E_AIType aiType)
    {
        if (aiType == E_AIType.None)
            aiType = E_AIType.Ramble;
        if (m_aiGraphAssetNames.TryGetValue(aiType, out string? name))
            return name;
        LogUtil.LogWarning("QVAIUtil.GetAIResName:You try get not exist ai res." + aiType);
        return "ai_" + aiType;
    }

    /// <summary>All activities of the host take place in the school.</summary>
    public static int GetTagetSceneID(E_AIType aiType) => GameConst.MainSceneID;

    public static bool IsAITargetScene(int sceneID, E_AIType aiType) => sceneID == GameConst.MainSceneID;

    public static bool IsNeedWaitStateChange(E_AIType aiType) =>
        aiType is not (E_AIType.Ride or E_AIType.DaZuo or E_AIType.Dancing or E_AIType.PlaySword or E_AIType.Ramble);

    /// <summary>Draws an activity. The first line owns the highest numbers below 100, the next one those below them, and so on.</summary>
    /// <param name="deductPercent">The share of the lines that were left out, so that those that stay keep their own.</param>
    /// <returns>None when nothing was drawn.</returns>
    public static E_AIType GetRandomAIByStrength(List<AICooldownData> aiCooldownList, int deductPercent)
    {
        int top = 100 - deductPercent;
        if (top < 2)
        {
            LogUtil.LogError($"冷却的概率值溢出：{deductPercent}   {aiCooldownList.Count}");
            return E_AIType.None;
        }
        int drawn = RandomUtil.GetRandom(1, top);
        foreach (var line in aiCooldownList)
        {
            if (drawn >= top - line.probaValue && drawn < top)
                return line.aiType;
            top -= line.probaValue;
        }
        LogUtil.LogError($"GetRandomAIByStrength:随机到的AI列表为空，概率值为:{drawn}   扣除的值:{deductPercent}");
        return E_AIType.None;
    }
}
