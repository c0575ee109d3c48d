using System.Globalization;

namespace Client;

/// <summary>What the server and the scripts say of the own disciples, and what the scripts ask about them.</summary>
public sealed partial class ObjectManager
{
    const int RestedRow = 119;

    public int GetPlayerCount() => PlayerDataMgr.Instance.Count;

    public List<PlayerData> GetPlayerDataList() => PlayerDataMgr.Instance.GetPlayerDataList();

    /// <summary>Who is still healing. Whoever should be well by now gets up.</summary>
    public List<string> GetHealingPlayerList()
    {
        var healing = new List<string>();
        long now = Util.GetServerTime();
        foreach (var disciple in GetPlayerDataList().Where(disciple => disciple.aiType == E_AIType.Healing))
        {
            if (disciple.healCompleteTime != 0 && now <= disciple.healCompleteTime)
                healing.Add(disciple.uid ?? "");
            else
                UnitOf(disciple.uid)?.ExcuteHealingSuccess();
        }
        return healing;
    }

    /// <summary>The scene in which he is; 0 for somebody else.</summary>
    public int GetPlayerTrackSceneID(string uuid) => UnitOf(uuid)?.CurSceneID ?? 0;

    /// <summary>The camera goes with him, when he is here.</summary>
    /// <param name="followOffset">From him to the point in the middle of the view.</param>
    public void StartTrackPlayerPos(string uuid, int sceneID, Vector3 followOffset)
    {
        if (sceneID <= 0)
            LogUtil.LogError("StartTrackPlayerPos--->要追踪的修真者目标场景数据有误:" + uuid + "  " + sceneID);
        else if (sceneID == SceneMgr.sceneID && m_playerGoDict.GetValueOrDefault(uuid).OrNull() is { Transform: { ChildCount: > 0 } disciple })
            CameraController.Instance?.SetFollowTarget(disciple, followOffset, false, ConsiderAxis.Y);
    }

    /// <summary>Where the view over a head is on the screen.</summary>
    public Vector3 GetHeadInfoPos(string uuid) =>
        HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var view) ? view.mainView.Position : Vector3.Zero;

    /// <summary>A change of one disciple, or somebody new.</summary>
    /// <param name="update">From the store's spare records, to which it returns.</param>
    [LuaHidden]
    public void OnUpdatePlayerUnit(PlayerData update)
    {
        string uid = update.uid ?? "";
        var store = PlayerDataMgr.Instance;
        if (!store.TryGetData(uid, out var disciple))
        {
            update.isInitOnline = true;
            OnAddPlayerUnit(update);
            StartRoutine(WaitCheckCoatardNeedList(uid));
            return;
        }
        PlayerAIMgr.HearPlayerState(update);
        // an adventure begins and ends here, and the server hears of it later
        if (disciple.aiType is not (E_AIType.JoinTeam or E_AIType.ExperRisk) && update.aiType != E_AIType.ExperRisk)
            disciple.aiType = update.aiType;
        bool isRenamed = disciple.secondName != update.secondName;
        disciple.Update(update);
        if (isRenamed && HeadUnitInfoMgr.Instance.TryGetHeadInfo(uid, out var view) && view.IsActive())
            view.UpdateSecondName(disciple.name ?? "", disciple.secondName);
        if (disciple is { aiType: E_AIType.Healing, healCompleteTime: 0 })
            EndHealing(disciple);
        OnUpdatePlayerStrength(uid, update.strength);
        if (disciple.aiType != E_AIType.ExperRisk)
            StartRoutine(WaitCheckCoatardNeedList(uid));
        store.DequeueupdatePlayerData(update);
    }

    void OnAddPlayerUnit(PlayerData playerData)
    {
        var store = PlayerDataMgr.Instance;
        if (store.ContainsData(playerData.uid ?? ""))
            return;
        store.AddData(playerData.uid ?? "", playerData);
        store.EnqueueData(playerData);
    }

    void OnUpdatePlayerStrength(string uuid, int strength)
    {
        if (!PlayerDataMgr.Instance.TryGetData(uuid, out var disciple) || disciple.strength == strength)
            return;
        disciple.strength = strength;
        if (disciple.aiType != E_AIType.DaZuo || UnitOf(uuid) is not { } unit || strength < RestedFrom)
            return;
        LogUtil.Log($"{disciple.name}打坐的体力已经恢复到:{strength}，停止打坐，切换其他AI：");
        unit.ExcuteDaZuoSuccess();
    }

    void EndHealing(PlayerData disciple)
    {
        if (UnitOf(disciple.uid) is not { } unit)
        {
            disciple.aiType = E_AIType.Ramble;
            PlayerAIMgr.ReqUpdatePlayState(disciple.uid ?? "", E_AIType.Ramble, GameConst.MainSceneID);
        }
        else if (SceneMgr is { sceneType: E_SceneType.Main or E_SceneType.Indoor, IsLoadingScene: false })
        {
            unit.ExcuteHealingSuccess();
        }
        else
        {
            unit.CurSceneID = GameConst.MainSceneID;
            unit.PreLoadAI(E_AIType.Ramble, false);
        }
    }

    /// <summary>The strength from which on nobody meditates.</summary>
    float RestedFrom
    {
        get
        {
            using var row = DataTableMgr.GetData(RestedRow, "ServerParameter");
            return float.TryParse(row?.Text("szValue"), CultureInfo.InvariantCulture, out float strength) ? strength : float.MaxValue;
        }
    }

    /// <summary>He belongs to no team any more. Nobody else says so, or record, unit and teams would tell different things.</summary>
    internal void SetFree(string uuid)
    {
        if (PlayerDataMgr.Instance.TryGetData(uuid, out var disciple))
            disciple.isExistTeam = false;
        if (UnitOf(uuid) is { } unit)
            unit.teamId = -1;
    }

    /// <summary>What drives an own disciple.</summary>
    PlayerUnitCtrl? UnitOf(string? uuid) => m_playerGoDict.GetValueOrDefault(uuid ?? "").OrNull()?.Get<PlayerUnitCtrl>();
}
