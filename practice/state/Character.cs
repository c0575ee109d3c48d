namespace Practice;

/// <summary>Somebody who owns a school.</summary>
sealed class Character(uint id, string name)
{
    const int StrengthPerLevel = 100;

    readonly uint[] numbers = new uint[(int)CharacterField.Count];

    public uint Id { get; } = id;
    public string Name { get; } = name;
    public School School { get; } = new();
    public Disciples Disciples { get; } = new();

    /// <summary>The layout template by which others see the school; 0 for its own arrangement.</summary>
    public int Layout { get; init; }

    /// <summary>Pieces of wasteland that have been cleared.</summary>
    public HashSet<uint> OpenAreas { get; } = [];

    /// <summary>How often a disciple has wanted to buy something.</summary>
    public int Purchases { get; set; }

    /// <summary>The team that fights in a dungeon, if any.</summary>
    public (uint Team, int Scene)? Run { get; set; }

    /// <summary>The team that has come back last, and how its run has ended: the game may not have heard of it.</summary>
    public (uint Team, Action<ByteBuffer> Tell)? Ended { get; set; }

    /// <summary>The boss that all schools fight, now or soon.</summary>
    public Boss? Boss { get; set; }

    /// <summary>Models of those who sit at the banquet.</summary>
    public List<uint> Guests { get; } = [];

    public uint this[CharacterField field]
    {
        get => numbers[(int)field];
        set => numbers[(int)field] = value;
    }

    /// <summary>As lists of friends show somebody.</summary>
    public StoredRecord Brief() => new(Records.FriendBrief)
    {
        ["char_oid"] = Id,
        ["name"] = Name,
        ["face_id"] = this[CharacterField.Face],
        ["level"] = this[CharacterField.SchoolLevel],
        ["boundary_level"] = this[CharacterField.BoundaryLevel],
        ["vip_type"] = this[CharacterField.VipType],
        ["is_online"] = 1,
        ["schoolpartyendtime"] = this[CharacterField.PartyEnd],
        ["fb_building_layout"] = Layout,
        ["coatard_count"] = Disciples.All.Count,
        ["fbcoatardfightvalue"] = Disciples.Strength,
        ["charfightval"] = Disciples.Strength + this[CharacterField.SchoolLevel] * StrengthPerLevel,
    };
}

/// <summary>The numbers of the main character that the client merges from the server's updates, in their order.</summary>
enum CharacterField { Id, SchoolLevel, PartyEnd, Silver, Linggu, VipType, BoundaryLevel, Face, Count }
