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

    Buildings = 940,        // ←
    Building = 941,         // ←
    Construct = 942,        // →
    MoveBuilding = 943,     // →
    BuildingMoved = 944,    // ←
    Upgrade = 945,          // →
    RemoveDecoration = 946, // →
    BuildingRemoved = 947,  // ←
    Farm = 948,             // →

    Refused = 949, // ←
}
