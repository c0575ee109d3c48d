namespace Client;

/// <summary>
/// A fight that the server has decided: the other side, and how everybody came through each round. Playing it has a file of its
/// own. What people get wrong: it listens from the moment it is made, so one that is not kept is disposed.
/// </summary>
public sealed partial class OtherSchoolDatas : IDisposable
{
    public string schoolName = "";
    public int rankId;
    public long fightValue;
    /// <summary>That of its disciples.</summary>
    public long coatardFightValue;
    /// <summary>Whose school it is.</summary>
    public uint charOid;
    public RobotData?[]? robotDatas;
    /// <summary>The player wins.</summary>
    public bool bWin;
    public bool bHasAward;
    public int level;
    public int faceId;
    public int roundReportLen;
    /// <summary>-1 before the first.</summary>
    public int curRound = -1;
    /// <summary>Hits of the round that nobody has shown yet.</summary>
    public int reduceHPCnt;
    /// <summary>Round by round, how the player's disciples came through it.</summary>
    public List<CoatardBattleInfo[]>? myCoatardBattles;
    /// <summary>The same for their opponents. It may have fewer rounds.</summary>
    public List<CoatardBattleInfo[]>? enemyCoatardBattles;

    readonly Listeners listeners = new();
    PlayerTeamInfo? team;
    int teamId;
    /// <summary>Another number for each round and each end, so that a wait knows whether it still matters.</summary>
    int step;

    public OtherSchoolDatas() => listeners.On(Event_Name.OnRoundReduceHPFinish, OnRoundReduceHPFinish);

    public PlayerTeamInfo? teamInfo { get => team; set => (team, teamId) = (value, value?.teamId ?? -1); }

    public void Dispose()
    {
        listeners.End();
        // a team that has left the store serves somebody else by now, under another id
        if (team != null && PlayerDataMgr.Instance.TryGetTeam(teamId, out var stored) && stored == team)
            PlayerDataMgr.Instance.RemoveTeamData(teamId);
        step++;
        (schoolName, robotDatas, teamInfo) = ("", null, null);
        roundReportLen = curRound = reduceHPCnt = -1;
        (myCoatardBattles, enemyCoatardBattles) = (null, null);
    }
}
