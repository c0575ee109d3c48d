namespace Client;

/// <summary>
/// The battle meeting: chosen disciples fight in the school, which makes room for them. Nothing in the game begins one yet: nobody
/// broadcasts <see cref="Event_Name.OnBattleMeetingStart"/>.
/// </summary>
public static class BattleMeeting
{
    const int MeetingScene = 5001;

    public static void OnBattleMeetingStart()
    {
        if (Util.CallMethod("DouXianManager.GetBattleMeetingTeamInfo") is not [LuaTable chosen, ..])
            return;
        object?[] members;
        using (chosen)
            members = chosen.ToArray() ?? [];
        if (members.Length == 0)
            return;
        var team = PlayerDataMgr.Instance.CreateTeam(E_TeamBattleType.Inner, false);
        team.Leave();
        for (int i = 0; i < Math.Min(members.Length, team.GetMemberList().Count); i++)
        {
            string uid = members[i] as string ?? "";
            if (uid.Length > 0 && !PlayerDataMgr.Instance.ContainsData(uid))
                LogUtil.LogError("斗仙阵容中修真者的数据不存在:" + uid);
            team.AddTeamMember(i, uid, E_RaceType.Unknown);
        }
        QVGlobalData.Instance.TrackTeamId = team.teamId;
        var scene = LuaHelper.GetSceneManager()!;
        Util.SetGoGroupActive(People.Instance.Group, false);
        Buildings.Instance.PresentGroup?.SetActive(false);
        (scene.prevSceneID, scene.sceneID) = (scene.sceneID, MeetingScene);
        Util.CallMethod("Game.ShowStartFightingPanel", MeetingScene);
        CameraController.Instance?.EnableDebugCamera(new Vector3(119.2f, 28, -63.83f), new Vector3(30.11f, 74.77f, 0), 19.9f, -1);
        LuaHelper.GetSpawnerManager()!.ManualTriggerStartPreLoadModel(MeetingScene);
    }

    /// <summary>The templates of those who stand in a line-up, with "0" for an empty place.</summary>
    /// <param name="unitType">1 for the own team; otherwise the one that it challenges.</param>
    public static List<string> GetDouXianChllMembers(int unitType)
    {
        bool isOwn = unitType == (int)E_UnitType.Player;
        int id = isOwn ? QVGlobalData.Instance.TrackTeamId : QVGlobalData.Instance.ChallengeEnemyTeamId;
        if (PlayerDataMgr.Instance.TryGetTeam(id, out var team))
            return [.. team.GetMemberList().Select(uid => TemplateOf(uid).ToString())];
        LogUtil.LogWarning($"ObjectManager.GetDouXianChllMembers:尝试去获取一个不存在的队伍数据:{id}");
        return [];

        uint TemplateOf(string uid) => isOwn
            ? PlayerDataMgr.Instance.TryGetData(uid, out var disciple) ? disciple.tempId : 0
            : RobotDataMgr.Instance.TryGetData(uid, out var robot) ? robot.tempId : 0;
    }
}
