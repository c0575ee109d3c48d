namespace Client;

/// <summary>Records of disciples that the scripts have decoded.</summary>
static partial class Util
{
    /// <summary>A disciple at login, after the teams. One whose team is away stays with it; others whose activity is over wander.</summary>
    [LuaBound]
    public static PlayerData? InitOnlineCoatardDetail(LuaTable? dataTb, LuaTable? tempCoatardTb, int mountModelId, bool isRideCombat)
    {
        if (dataTb == null || tempCoatardTb == null)
            return null;
        using (dataTb)
        using (tempCoatardTb)
        {
            var disciple = new PlayerData();
            Fill(disciple, dataTb, tempCoatardTb, mountModelId, isRideCombat);
            disciple.isInitOnline = true;
            TakeUpActivity(disciple);
            MsgEvent.Broadcast(Event_Name.AddPlayerUnit, disciple);
            return disciple;
        }
    }

    /// <summary>A change of one disciple. Gives the stored record afterwards.</summary>
    [LuaBound]
    public static PlayerData? UpdateCoatardDetail(LuaTable? dataTb, LuaTable? tempCoatardTb, int mountModelId, bool isRideCombat)
    {
        if (dataTb == null || tempCoatardTb == null)
            return null;
        using (dataTb)
        using (tempCoatardTb)
        {
            var update = PlayerDataMgr.Instance.CreateUpdatePlayerData();
            Fill(update, dataTb, tempCoatardTb, mountModelId, isRideCombat);
            string uid = update.uid ?? "";
            DiscipleNews.Update(update);
            PlayerDataMgr.Instance.TryGetData(uid, out var stored);
            return stored;
        }
    }

    /// <summary>A disciple has another strength now, by which he chooses what to do.</summary>
    [LuaBound]
    public static void OnNotifyCoatardCurStrength(string uuid, int strength) => MsgEvent.Broadcast(Event_Name.UpdatePlayerStrength, uuid, strength);

    /// <summary>Shows what a disciple has come to own.</summary>
    [LuaBound]
    public static void CheckPlayerTrumpByUuid(string uuid)
    {
        if (People.Instance.Disciples.GetValueOrDefault(uuid).OrNull() is not { Transform: { ChildCount: > 0 } person })
            return;
        PlayerDataMgr.Instance.TryGetData(uuid, out var disciple);
        PersonModel.CheckPlayerTrump(disciple, person.Child(0));
    }

    static void Fill(PlayerData disciple, LuaTable record, LuaTable row, int mountModelId, bool isRideCombat)
    {
        disciple.ReadRecord(record);
        disciple.raceType = (E_RaceType)row.Whole("iRace");
        (disciple.mountModelId, disciple.isRideCombat) = (mountModelId, isRideCombat);
    }

    /// <summary>Works out what he does now. A team that the server knows is over when one of it is found at home.</summary>
    static void TakeUpActivity(PlayerData disciple)
    {
        var (minds, store) = (LuaHelper.GetPlayerAIManager()!, PlayerDataMgr.Instance);
        string uid = disciple.uid ?? "";
        bool isAway = disciple.aiType == E_AIType.ExperRisk;
        int id = store.CheckInitOnlineInTeam(uid, disciple.curSceneId, disciple.raceType);
        if (store.TryGetTeam(id, out var team))
        {
            TeamMembers.SetAway(disciple, true);
            // nobody comes home without the one who leads, be he there already
            isAway &= team.IsLeadTeam(uid) || !store.TryGetData(team.GetLeadUuid(), out var lead) || lead.aiType == E_AIType.ExperRisk;
            if (isAway)
                team.Leave();
            if (isAway && SceneData.Find(disciple.curSceneId)?.Type is E_SceneType.Transcript or E_SceneType.ExperTask)
                return;
            minds.ReqDeleteTeam(id, true);
        }
        disciple.curSceneId = GameConst.MainSceneID;
        bool isOver = team != null || isAway || disciple is { aiType: E_AIType.JoinTeam } or { aiType: E_AIType.Healing, healCompleteTime: 0 };
        // nobody goes to these shops of his own will, and the server need not know
        if (isOver || disciple.aiType is E_AIType.BuyProtect or E_AIType.BuyTrump or E_AIType.BuyPet or E_AIType.BuyElixir)
            disciple.aiType = E_AIType.Ramble;
        if (isOver)
            minds.ReqUpdatePlayState(uid, E_AIType.Ramble, disciple.curSceneId);
    }
}
