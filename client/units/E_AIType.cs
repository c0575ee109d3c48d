namespace Client;

/// <summary>What disciples do with their time. From 40 on the scripts say what it means.</summary>
[LuaBound]
public enum E_AIType : sbyte
{
    ForceBuy = -3, Ride = -2, Dialog = -1, None = 0,
    DaZuo = 1, HuangHua = 2, Dancing = 3, PlaySword = 4, BuyWeapon = 5, Ramble = 6, LearSkill = 7, ExperRisk = 8, BuyProtect = 9,
    BuyTrump = 10, BuyPet = 11, SaleItem = 12, Healing = 13, JoinTeam = 14, BuyElixir = 15, BuyXuanXingShi = 16, Doorman = 17,
    MAX_LENGTH = 20,
    RambleNPC = 30, MoveOutIndoor = 31,
    SpecAI = 40, SpecAI_1, SpecAI_2, SpecAI_3, SpecAI_4, SpecAI_5, SpecAI_6, SpecAI_7, SpecAI_8, SpecAI_9, SpecAI_10,
    SpecAI_11, SpecAI_12, SpecAI_13, SpecAI_14, SpecAI_15, SpecAI_16, SpecAI_17, SpecAI_18, SpecAI_19, SpecAI_20,
}
