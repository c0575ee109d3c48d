namespace Client;

/// <summary>Teams: what the server says of them, how the player plans them, and lists of them for the scripts.</summary>
static partial class Util
{
    const int ArrayPlaces = 5, GatheringSeconds = 120, SettledState = 1;

    /// <summary>Whether the player follows a team that is in its dungeon for the first time.</summary>
    [LuaBound]
    public static bool IsFirstFightTran() => GetTeamRiskIsFirstTran(QVGlobalData.Instance.TrackTeamId);

    /// <summary>Whether a team is in its dungeon for the first time. It then goes through the waves once, and otherwise fights on and on.</summary>
    [LuaBound]
    public static bool GetTeamRiskIsFirstTran(int teamId) => PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) && team.isFirstTran;

    /// <summary>Whether the player follows this team.</summary>
    [LuaBound]
    public static bool IsTrackTeamId(int teamId) => teamId == QVGlobalData.Instance.TrackTeamId;

    /// <summary>0 for somebody without a team.</summary>
    [LuaBound]
    public static int GetTeamIdByCoatardUid(string uid) => ListedTeams().LastOrDefault(team => team.IsExistInTeam(uid))?.teamId ?? 0;

    /// <summary>For each squad its id and name, how many places it has, and who has each; empty for nobody.</summary>
    [LuaBound]
    public static List<string> GetPreviewTeamInfos()
    {
        var words = new List<string>();
        foreach (var squad in PlayerDataMgr.Instance.GetAllPreviewTeam())
            words.AddRange([squad.teamId.ToString(), squad.teamName, squad.GetMemberList().Count.ToString(), .. squad.GetMemberList()]);
        return words;
    }

    /// <summary>For each team its id, its members, "-----", how far it is, the seconds that are left, its scene, "END".</summary>
    [LuaBound]
    public static List<string> GetAllTeamMembers()
    {
        long now = GetServerTime();
        var words = new List<string>();
        foreach (var team in ListedTeams())
        {
            long gathering = team.startGatherTime < 1 ? 0 : Math.Max(team.startGatherTime - now + GatheringSeconds, 0);
            var (state, seconds) = !team.isStartOff ? ("1", gathering) : !team.isReality ? ("2", 0) : ("3", GetCoatardExperienceBackTime(team.teamId));
            int scene = team.sceneId < 1 ? GameConst.MainSceneID : team.sceneId;
            words.AddRange([team.teamId.ToString(), .. team.GetMemberList().Where(uuid => uuid.Length > 0), "-----", state, seconds.ToString(), scene.ToString(), "END"]);
        }
        return words;
    }

    /// <summary>The teams that the server knows, before the disciples. Those that are known here already stay as they are.</summary>
    [LuaBound]
    public static void OnNotifyAllBattlearrayDetails(LuaTable? dataTable)
    {
        if (dataTable == null)
            return;
        using (dataTable)
        {
            foreach (var row in dataTable.ToArray()?.OfType<LuaTable>() ?? [])
            {
                using (row)
                    AddTeam(row);
            }
        }
    }

    /// <summary>The server has founded or changed a team.</summary>
    [LuaBound]
    public static void OnNotifyOneBattlearrayDetail(LuaTable? dataTable)
    {
        if (dataTable == null)
            return;
        using (dataTable)
        {
            int id = dataTable.Whole("m_battlearray_id");
            if ((E_TeamBattleType)dataTable.Whole("m_battlearray_type") == E_TeamBattleType.Preview)
            {
                LogError("预览队伍已经删除，不应该在出现:" + id);
                return;
            }
            if (PlayerDataMgr.Instance.GetTeam(id) is not { } team)
                return;
            team.Reset();
            Fill(team, dataTable);
        }
    }

    /// <summary>The server has ended a team.</summary>
    [LuaBound]
    public static void OnNotifyDeleteBattlearrayResult(int teamId)
    {
        if (PlayerDataMgr.Instance.HasTeam(teamId))
            Log("DataProcess.NOTIFY_DELETE_BATTLEARRAY:成功删除队伍数据:" + teamId);
        else
            LogWarning("DataProcess.NOTIFY_DELETE_BATTLEARRAY:尝试去获取一个不存在的队伍数据:" + teamId);
        // also for one that is gone, or it would be asked for until the logout
        LuaHelper.GetPlayerAIManager()!.ForceDissTeam(teamId, true);
    }

    /// <summary>Ends a team that the server does not know yet.</summary>
    /// <param name="isRiding">Its members may be on their way, and get off.</param>
    [LuaBound]
    public static void ForceDissVirtualTeam(int teamId, bool isRiding)
    {
        PlayerDataMgr.Instance.TryGetTeam(teamId, out var team);
        if (isRiding && team is not { isReqCreateReality: false })
        {
            LogWarning($"Util.ForceDissVirtualTeam:要解散的虚拟队伍，找不到，或者已经在请求创建真实队伍数据时，不允许解散。{teamId}   {team != null}");
            return;
        }
        foreach (string uuid in isRiding ? team!.GetMemberList().ToArray() : [])
        {
            if (People.Find(uuid) is not { isRiding: true } unit)
                continue;
            unit.DestroyRide();
            unit.Transform.LocalPosition = QVAIUtil.GetRandomJoinTeamPos();
        }
        LuaHelper.GetPlayerAIManager()!.ForceDissTeam(teamId, false);
    }

    /// <summary>Squads whose members are in the school count as no team.</summary>
    static IEnumerable<PlayerTeamInfo> ListedTeams() => PlayerDataMgr.Instance.GetAllTeam().Values.Where(team => !team.IsAtHome);

    static void AddTeam(LuaTable row)
    {
        var store = PlayerDataMgr.Instance;
        int id = row.Whole("m_battlearray_id");
        bool isSquad = id <= LastPreviewTeam;
        if (isSquad ? store.TryGetPreviewTeam(id, out _) : store.HasTeam(id))
            return;
        var team = PlayerTeamInfo.CreateObject();
        Fill(team, row);
        team.Confirm();
        if (!isSquad && store.CheckOnlineInTeam([.. team.GetMemberList()]))
        {
            team.Destroy();
            LuaHelper.GetPlayerAIManager()!.ReqDeleteTeam(id, true);
            return;
        }
        store.AddTeamData(id, team);
    }

    static void Fill(PlayerTeamInfo team, LuaTable row)
    {
        (team.teamId, team.teamName) = (row.Whole("m_battlearray_id"), row.Text("m_battlearray_name"));
        team.battleType = (E_TeamBattleType)row.Whole("m_battlearray_type");
        team.isSettlement = row.Whole("m_battlearray_state") == SettledState;
        for (int i = 0; i < ArrayPlaces; i++)
            team.AddTeamMember(i, row.Text($"m_battlearray_pos{i + 1}"), E_RaceType.Unknown);
    }
}
