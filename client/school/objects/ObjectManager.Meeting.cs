namespace Client;

/// <summary>The battle meeting: chosen disciples fight in the school, which makes room for them.</summary>
public sealed partial class ObjectManager
{
    const int MeetingScene = 5001;

    void OnBattleMeetingStart()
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
        Util.SetGoGroupActive(GetPlayerGoGroup(), false);
        m_buildGoGroup.OrNull()?.SetActive(false);
        (SceneMgr.prevSceneID, SceneMgr.sceneID) = (SceneMgr.sceneID, MeetingScene);
        Util.CallMethod("Game.ShowStartFightingPanel", MeetingScene);
        CameraController.Instance?.EnableDebugCamera(new Vector3(119.2f, 28, -63.83f), new Vector3(30.11f, 74.77f, 0), 19.9f, -1);
        SpawnerMgr.ManualTriggerStartPreLoadModel(MeetingScene);
    }
}
