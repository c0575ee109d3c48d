namespace Practice;

/// <summary>The numbers of the messages; → from the game, ← to it.</summary>
enum MessageId
{
    Heartbeat = 31,    // ↔
    LoginOk = 901,     // ←
    ServerList = 904,  // ←
    VersionOk = 905,   // ←

    Version = 910,      // →
    Login = 911,        // →
    LoginRefused = 912, // ←
    EnterGate = 913,    // →
    EnterCommon = 914,  // →
    Time = 915,         // ←
    CommonEntered = 916, // ←
    CharacterUpdate = 920, // ←
    OwnBrief = 930,     // ←
    LoginComplete = 939, // ←
    News = 938, // ←

    Buildings = 940,        // ←
    Building = 941,         // ←
    Construct = 942,        // →
    MoveBuilding = 943,     // →
    BuildingMoved = 944,    // ←
    Upgrade = 945,          // →
    RemoveDecoration = 946, // →
    BuildingRemoved = 947,  // ←
    Farm = 948,             // →
    Arrange = 988,          // →
    Arranged = 989,         // ←

    Teams = 950,        // ←
    Team = 951,         // ←
    CreateTeam = 952,   // →
    TeamCreated = 953,  // ←
    DeleteTeam = 954,   // →
    TeamDeleted = 955,  // ←
    Disciples = 956,    // ←
    Disciple = 957,     // ←
    Begin = 958,        // →
    Strength = 959,     // ←
    Trade = 960,        // →
    Traded = 961,       // ←
    SettleTeam = 962,   // →
    TeamSettled = 963,  // ←
    Dismiss = 964,      // ↔
    Loot = 990,         // ←

    BeginRun = 931, // →
    RunBegun = 932, // ←
    EndRun = 933,   // →
    RunEnded = 934, // ←

    Order = 984,       // →
    OrderPlaced = 985, // ←
    Buy = 986,         // →
    Bought = 987,      // ←

    Visit = 980,   // →
    Visited = 981, // ←
    Take = 936,    // →
    Taken = 937,   // ←
    OpenArea = 982,   // →
    AreaOpened = 983, // ←

    Guest = 965,       // ←
    GiveBanquet = 966, // →
    Banquet = 967,     // ←

    Boss = 976,     // ↔
    JoinBoss = 977, // →
    BossHurt = 978, // ←
    BossGone = 979, // ←

    Schools = 935,   // ↔
    Challenge = 970, // →
    Duel = 971,      // ←
    Watch = 972,     // →
    Watched = 973,   // ←
    Foresee = 974,   // →
    Foreseen = 975,  // ←

    Refused = 949, // ←
}
