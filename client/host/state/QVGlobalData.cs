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
    public int ChallengeEnemyTeamId = -1;
    public uint ChallengeEnemyCharOid;
    public float riskLeftCycleTime;
    /// <summary>The wave at which the team that the player follows appears; 0 for the first.</summary>
    public short riskBornWavePoint;
    public int riskBornWaveGridIndex;
    public uint charOid;
    public string? charName;
    public int schoolLevel;
    public uint schoolparty_endtime;
    public string appName = "";
    public bool bCanPlaySound;
    public bool isEnableLayoutEditor;
    public bool isEnableLayoutTemplateEditor;
    public bool isBuildLayoutMode;
    /// <summary>The building that is being moved.</summary>
    public string editorBuildingUuid = "";
    public ushort preLoadModelCount;
    public ushort curPreLoadModelCount;
    /// <summary>So many of each side fight when two schools meet.</summary>
    public ushort maxQieCuoCaotardCount = 10;
    public bool isStartCombat;

    static QVGlobalData() => App.OnReset(() => m_instance = null);

    QVGlobalData() => new Listeners().On(Event_Name.ClearAllData, ClearAllData);

    public static QVGlobalData Instance => m_instance ??= new QVGlobalData();

    public void AddPreLoadModelCount(ushort count) => preLoadModelCount += count;

    /// <summary>Counts finished loads, upwards, until all are there.</summary>
    public void RemovePreLoadModelCount(ushort count)
    {
        if (curPreLoadModelCount < preLoadModelCount)
            curPreLoadModelCount += count;
    }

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
