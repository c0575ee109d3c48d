using System.Text;

namespace Client;

/// <summary>Names of the content and switches of the game that many parts share.</summary>
public static class GameConst
{
    public const string BuildUnitTag = "BuildUnit";
    public const string BuildTerrainTag = "BuildTerrain";
    public const string BuildGoGroupTag = "BuildGoGroup";
    public const string PlayerGoGroupTag = "PlayerGoGroup";
    public const string RobotGoGroupTag = "RobotGoGroup";
    public const string PlayerTag = "Player";
    public const string EnemyTag = "Enemy";
    public const string GhostTag = "Ghost";
    public const string CameraMoveArea = "CameraMoveArea";
    public const string MapGrid = "MapGrid";
    public const string SpawnGroupTag = "SpawnGroup";
    public const string CombatPlayerTag = "CombatPlayer";
    public const string NpcTag = "Npc";
    public const string RobotTag = "Robot";
    public const string UnitTag = "Unit";
    public const string FxTag = "Fx";
    public const string PetTag = "Pet";
    public const string MountTag = "Mount";

    public const int MainSceneID = 101;

    /// <summary>Where models wait that were loaded ahead of their time.</summary>
    public static readonly Vector3 preSpawnPos = new(-10000);
    /// <summary>Where hidden groups are parked.</summary>
    public static readonly Vector3 inactiveGoGroupPos = new(-20000);

    /// <summary>Switch of <see cref="LogUtil"/>.</summary>
    public static bool bDebugLog;

    public static bool isBattleShowUnitName, isBattleShowEnemyName, isMainShowUnitName, isPayavisitShowUnitName,
        isMainShowOutDiscipleName, isMainShowDoormanName, isMainShowFuShenName, isPayavisitShowFuShenName;
    public static short maxUnitTalkCnt, unitTalkDuration;
    public static bool isOpenFuShen, isFormatDamage, isEnemyBarShowPercent, isPlayerBarShowPercent;

    static ulong _packetNameDataLen;

    static GameConst()
    {
        Reset();
        App.OnReset(Reset);
    }

    public static string AppPackageName => BuildSettings.Identifier;

    /// <summary>How many bytes stand before the bundle in each bundle file.</summary>
    public static ulong packetNameDataLen => _packetNameDataLen != 0
        ? _packetNameDataLen
        : _packetNameDataLen = (ulong)Encoding.UTF8.GetByteCount(AppPackageName);

    public static int BuildUnitLayer => Layers.Mask("BuildUnit");
    public static int MapGridLayer => Layers.Mask("MapGrid");
    public static int PlayerUnitLayer => Layers.Mask("Player");
    public static int EnemyUnitLayer => Layers.Mask("Enemy");
    public static int NpcUnitLayer => Layers.Mask("Npc");
    public static int UnitLayer => Layers.Mask("Unit");
    public static int TerrainObjectLayer => Layers.Mask("TerrainObj");
    public static int GroundLayer => Layers.Mask("Ground");

    static void Reset()
    {
        bDebugLog = true;
        isBattleShowUnitName = isBattleShowEnemyName = isMainShowUnitName = isPayavisitShowUnitName =
            isMainShowOutDiscipleName = isMainShowDoormanName = isMainShowFuShenName = isPayavisitShowFuShenName = false;
        (maxUnitTalkCnt, unitTalkDuration) = (1, 0);
        isOpenFuShen = isFormatDamage = isEnemyBarShowPercent = isPlayerBarShowPercent = false;
    }
}
