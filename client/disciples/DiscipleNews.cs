using System.Globalization;

namespace Client;

/// <summary>What the server says of the own disciples, and what follows from it for their activities.</summary>
static class DiscipleNews
{
    const int RestedRow = 119;

    static PlayerAIManager Minds => LuaHelper.GetPlayerAIManager()!;

    /// <summary>Somebody new. He is in the school when it is his turn to be loaded.</summary>
    public static void Add(PlayerData record)
    {
        var store = PlayerDataMgr.Instance;
        if (store.ContainsData(record.uid ?? ""))
            return;
        store.AddData(record.uid ?? "", record);
        store.EnqueueData(record);
    }

    /// <summary>A change of one disciple, or somebody new.</summary>
    /// <param name="update">From the store's spare records, to which it returns.</param>
    public static void Update(PlayerData update)
    {
        string uid = update.uid ?? "";
        var store = PlayerDataMgr.Instance;
        if (!store.TryGetData(uid, out var disciple))
        {
            update.isInitOnline = true;
            Add(update);
            DiscipleNeeds.CheckSoon(uid);
            return;
        }
        Minds.HearPlayerState(update);
        // an adventure begins and ends here, and the server hears of it later
        if (disciple.aiType is not (E_AIType.JoinTeam or E_AIType.ExperRisk) && update.aiType != E_AIType.ExperRisk)
            disciple.aiType = update.aiType;
        bool isRenamed = disciple.secondName != update.secondName;
        disciple.Update(update);
        if (isRenamed && HeadUnitInfoMgr.Instance.TryGetHeadInfo(uid, out var view) && view.IsActive())
            view.UpdateSecondName(disciple.name ?? "", disciple.secondName);
        if (disciple is { aiType: E_AIType.Healing, healCompleteTime: 0 })
            EndHealing(disciple);
        SetStrength(uid, update.strength);
        if (disciple.aiType != E_AIType.ExperRisk)
            DiscipleNeeds.CheckSoon(uid);
        store.DequeueupdatePlayerData(update);
    }

    public static void SetStrength(string uuid, int strength)
    {
        if (!PlayerDataMgr.Instance.TryGetData(uuid, out var disciple) || disciple.strength == strength)
            return;
        disciple.strength = strength;
        if (disciple.aiType != E_AIType.DaZuo || People.Find(uuid) is not { } unit || strength < RestedFrom)
            return;
        LogUtil.Log($"{disciple.name}打坐的体力已经恢复到:{strength}，停止打坐，切换其他AI：");
        unit.ExcuteDaZuoSuccess();
    }

    /// <summary>Who is still healing. Whoever should be well by now gets up.</summary>
    public static List<string> ListHealing()
    {
        var healing = new List<string>();
        long now = Util.GetServerTime();
        foreach (var disciple in PlayerDataMgr.Instance.GetPlayerDataList().Where(disciple => disciple.aiType == E_AIType.Healing))
        {
            if (disciple.healCompleteTime != 0 && now <= disciple.healCompleteTime)
                healing.Add(disciple.uid ?? "");
            else
                People.Find(disciple.uid)?.ExcuteHealingSuccess();
        }
        return healing;
    }

    static void EndHealing(PlayerData disciple)
    {
        if (People.Find(disciple.uid) is not { } unit)
        {
            disciple.aiType = E_AIType.Ramble;
            Minds.ReqUpdatePlayState(disciple.uid ?? "", E_AIType.Ramble, GameConst.MainSceneID);
        }
        else if (LuaHelper.GetSceneManager() is { sceneType: E_SceneType.Main or E_SceneType.Indoor, IsLoadingScene: false })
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
    static float RestedFrom
    {
        get
        {
            using var row = Tables.Row(RestedRow, "ServerParameter");
            return float.TryParse(row?.Text("szValue"), CultureInfo.InvariantCulture, out float strength) ? strength : float.MaxValue;
        }
    }
}
