using System.Collections.Frozen;

namespace Client;

/// <summary>All that differs between the activities, one row each. Numbers are people's templates and rows of "ServerParameter".</summary>
public sealed record Activity(E_AIType Type)
{
    /// <summary>It can only be done while a building of this type stands.</summary>
    public BUILDING_NAME_ID? Needs { get; init; }

    /// <summary>Who serves there.</summary>
    public int ShopNpc { get; init; } = 102;

    /// <summary>What a disciple calls the shop when he finds it closed. Without one it always is.</summary>
    public string? ShopName { get; init; }

    /// <summary>What he says after a purchase, and after one that failed; 0 for nothing.</summary>
    public int Thanks { get; init; }
    public int Complaint { get; init; }

    /// <summary>The price rises over the shop.</summary>
    public bool IsPriceShown { get; init; }

    /// <summary>What he says meanwhile; 0 for nothing.</summary>
    public int Talk { get; init; }

    /// <summary>Where it takes place.</summary>
    public BUILDING_NAME_ID Place => Needs ?? BUILDING_NAME_ID.BN_LINGYUNDIAN;

    public bool IsIndoors => Needs != null;

    /// <summary>In order: of two activities in one building the first counts as the building's.</summary>
    static readonly Activity[] Rows =
    [
        Shop(E_AIType.BuyWeapon, BUILDING_NAME_ID.BN_LIANQIFANG, 109, "炼器坊", 301, 302, 205),
        Shop(E_AIType.LearSkill, BUILDING_NAME_ID.BN_CANGJINGGE, 106, "藏经阁", 311, 312, 207),
        Shop(E_AIType.BuyProtect, BUILDING_NAME_ID.BN_XUANJIAFANG, 110, "天工坊", 305, 306, 209),
        Shop(E_AIType.BuyTrump, BUILDING_NAME_ID.BN_ZHENBAOGE, 108, "珍宝阁", 303, 304, 210),
        Shop(E_AIType.BuyPet, BUILDING_NAME_ID.BN_LINGSHOUYUAN, 100, "灵兽园", 301, 308, 211),
        Shop(E_AIType.SaleItem, BUILDING_NAME_ID.BN_BAIJITANG, 114, "百机堂", 307, 308, 212) with { IsPriceShown = false },
        Shop(E_AIType.BuyElixir, BUILDING_NAME_ID.BN_BAICAOLU, 111, "炼丹房", 313, 314, 213),
        new(E_AIType.BuyXuanXingShi) { Needs = BUILDING_NAME_ID.BN_LIANQIFANG, ShopNpc = 109, Complaint = 315 },
        new(E_AIType.DaZuo) { Talk = 201 },
        new(E_AIType.HuangHua) { Talk = 202 },
        new(E_AIType.Dancing) { Talk = 203 },
        new(E_AIType.PlaySword) { Talk = 204 },
        new(E_AIType.Ramble) { Talk = 206 },
        new(E_AIType.JoinTeam) { Talk = 208 },
    ];

    static readonly FrozenDictionary<E_AIType, Activity> ByType = Rows.ToFrozenDictionary(row => row.Type);
    static readonly Activity Other = new(E_AIType.None);

    /// <summary>Activities without a row of their own share one.</summary>
    public static Activity Of(E_AIType type) => ByType.GetValueOrDefault(type, Other);

    /// <summary>What disciples come to a building for; nothing for most.</summary>
    public static Activity? In(BUILDING_NAME_ID building) => Array.Find(Rows, row => row.Needs == building);

    static Activity Shop(E_AIType type, BUILDING_NAME_ID building, int npc, string name, int thanks, int complaint, int talk) => new(type)
    {
        Needs = building, ShopNpc = npc, ShopName = name, Thanks = thanks, Complaint = complaint, IsPriceShown = true, Talk = talk,
    };
}
