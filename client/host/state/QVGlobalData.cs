namespace Client;

/// <summary>The state of the logged-in player that many parts and the scripts share. A logout clears it.</summary>
[LuaBound]
public sealed class QVGlobalData
{
    static QVGlobalData? m_instance;

    /// <summary>The disciple whom the camera follows.</summary>
    public string? FollowPlayerUid;
    /// <summary>The team that the player follows; −1 for none.</summary>
    public int TrackTeamId = -1;
    /// <summary>The team fought against, when two schools meet; −1 for none.</summary>
    public int ChallengeEnemyTeamId = -1;
    /// <summary>Whose school is fought against; 0 for none.</summary>
    public uint ChallengeEnemyCharOid;
    /// <summary>Kept for the scripts.</summary>
    public float riskLeftCycleTime;
    /// <summary>The wave at which the team that the player follows appears; 0 for the first.</summary>
    public short riskBornWavePoint;
    /// <summary>The cell at which that team appears; 0 for that of the wave.</summary>
    public int riskBornWaveGridIndex;
    /// <summary>The player's number in the game, not that of his account.</summary>
    public uint charOid;
    public string? charName;
    public int schoolLevel;
    /// <summary>Server time at which the player's own banquet ends; 0 for none.</summary>
    public uint schoolparty_endtime;
    /// <summary>Kept for the scripts.</summary>
    public string appName = "";
    /// <summary>Kept for the scripts.</summary>
    public bool bCanPlaySound;
    /// <summary>The player arranges his school.</summary>
    public bool isEnableLayoutEditor;
    /// <summary>The player tries a ready-made layout.</summary>
    public bool isEnableLayoutTemplateEditor;
    /// <summary>Kept for the scripts; the host asks ObjectManager's.</summary>
    public bool isBuildLayoutMode;
    /// <summary>The building that is being moved.</summary>
    public string editorBuildingUuid = "";
    /// <summary>Models that a fight needs before it can begin.</summary>
    public ushort preLoadModelCount;
    /// <summary>How many of these are there: see preLoadModelCount.</summary>
    public ushort curPreLoadModelCount;
    /// <summary>So many of each side fight when two schools meet.</summary>
    public ushort maxQieCuoCaotardCount = 10;
    /// <summary>The fight between two schools has begun.</summary>
    public bool isStartCombat;

    static QVGlobalData() => App.OnReset(() => m_instance = null);

    QVGlobalData() => new Listeners().On(Event_Name.ClearAllData, ClearAllData);

    public static QVGlobalData Instance => m_instance ??= new QVGlobalData();

    /// <summary>So many models more must be there before the fight.</summary>
    public void AddPreLoadModelCount(ushort count) => preLoadModelCount += count;

    /// <summary>Counts finished loads, upwards, until all are there.</summary>
    public void RemovePreLoadModelCount(ushort count)
    {
        if (curPreLoadModelCount < preLoadModelCount)
            curPreLoadModelCount += count;
    }

    /// <summary>The player follows no team any more, and fights against no school.</summary>
    public void ClearTrackInfo()
    {
        FollowPlayerUid = "";
        isStartCombat = false;
        (TrackTeamId, ChallengeEnemyTeamId, ChallengeEnemyCharOid) = (-1, -1, 0);
        (riskLeftCycleTime, riskBornWavePoint, riskBornWaveGridIndex) = (0, 0, 0);
    }

    public void ClearAllData()
    {
        ClearTrackInfo();
        (charOid, charName, schoolLevel) = (0, "", 0);
        (isEnableLayoutEditor, editorBuildingUuid) = (false, "");
        (preLoadModelCount, curPreLoadModelCount) = (0, 0);
    }
}
