using System.Collections.Frozen;

namespace Client;

/// <summary>Helpers for the disciples' activities.</summary>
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
}
