namespace Client;

// What scripts call about disciples, their teams and activities. The work is done in disciples/ and in combat/activities/.
public sealed partial class ObjectManager
{
    /// <summary>A model of a disciple is on its way; the recruit story sets it to hold them back.</summary>
    public bool BLoadPlayer { get => People.Instance.IsLoading; set => People.Instance.IsLoading = value; }

    /// <summary>The disciples' objects by uid. The first child of each is its model.</summary>
    [LuaHidden]
    public Dictionary<string, SceneObject> GetPlayerGos() => People.Instance.Disciples;

    /// <summary>Holds the own disciples and outlives the scenes.</summary>
    public SceneObject GetPlayerGoGroup() => People.Instance.Group;

    /// <summary>Doormen, ghosts and visitors.</summary>
    public Dictionary<string, SceneObject> GetOtherPlayerGoDict() => People.Instance.Others;

    /// <summary>Forgets a unit; its object stays.</summary>
    public void RemoveOtherPlayerGo(string uuid) => People.Instance.Others.Remove(uuid);

    /// <summary>How many disciples the school has.</summary>
    public int GetPlayerCount() => PlayerDataMgr.Instance.Count;

    /// <summary>All disciples of the school.</summary>
    public List<PlayerData> GetPlayerDataList() => PlayerDataMgr.Instance.GetPlayerDataList();

    /// <summary>Who is still healing. Whoever should be well by now gets up.</summary>
    public List<string> GetHealingPlayerList() => DiscipleNews.ListHealing();

    /// <summary>The scene in which he is; 0 for somebody else.</summary>
    public int GetPlayerTrackSceneID(string uuid) => People.Find(uuid)?.CurSceneID ?? 0;

    /// <summary>The camera goes with him, when he is here.</summary>
    /// <param name="followOffset">From him to the point in the middle of the view.</param>
    public void StartTrackPlayerPos(string uuid, int sceneID, Vector3 followOffset) => DiscipleOrders.Follow(uuid, sceneID, followOffset);

    /// <summary>Where the view over a head is on the screen.</summary>
    public Vector3 GetHeadInfoPos(string uuid) =>
        HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var view) ? view.mainView.Position : Vector3.Zero;

    /// <summary>Asks the scripts whether he needs something, unless his button is there already.</summary>
    public void CheckCoatardNeedList(string uid) => DiscipleNeeds.Check(uid);

    /// <summary>Gives a disciple his model.</summary>
    /// <param name="callback">He stands there. Without one he starts with what he has to do.</param>
    /// <param name="missing">He gets no model.</param>
    public void LoadPlayerModel(SceneObject parentGo, PlayerData playerData, Action? callback, Action? missing = null) =>
        PersonModel.Load(parentGo, playerData, callback, missing);

    /// <summary>A mount without a rider, among the disciples.</summary>
    /// <param name="callback">Gets the mount, or nothing for an id below 1. Not called when there is none of that id.</param>
    /// <param name="modelId">The row in the table of models.</param>
    public void LoadMountModel(int modelId, Action<SceneObject?> callback) => PersonModel.LoadMount(modelId, callback);

    /// <summary>The server agrees to a purchase: the disciple pays, thanks and goes on.</summary>
    /// <param name="npcId">The template of who served him; below 0 for nobody.</param>
    public void ExcuteAIResultSuccess(string uuid, E_AIType aiType, bool isInSameIndoor, int npcId, int buyItemId, int costCurrencyCount) =>
        People.Find(uuid)?.ExcuteAIResultSuccess(aiType, isInSameIndoor, npcId, buyItemId, costCurrencyCount);

    /// <summary>The server refuses a purchase: the disciple complains and goes on.</summary>
    /// <param name="aiType">-1: whatever he does.</param>
    public void ExcuteAIResultFailure(string uuid, int aiType) => DiscipleOrders.FailToBuy(uuid, aiType);

    /// <summary>The server has taken what the disciple wanted to sell.</summary>
    public void ExcuteSaleItemSuccess(string uuid) => People.Find(uuid)?.ExcuteSaleItemSuccess();

    /// <summary>The player sends a disciple to buy something.</summary>
    /// <param name="func">Called once the purchase is over.</param>
    public void ExcuteForceBuyAI(string uuid, E_AIType aiType, LuaFunction? func) => DiscipleOrders.Buy(uuid, aiType, func);

    /// <summary>Sends somebody to be healed; there is nothing else that he can be made to do here.</summary>
    public void ForceExcuteAI(string uuid, E_AIType aiType) => DiscipleOrders.Heal(uuid, aiType);

    /// <summary>A disciple has changed his school and cannot go with his team.</summary>
    public void NotifyChangeSchoolTypeSuccess(string uuid) => DiscipleOrders.ChangeSchool(uuid);

    /// <summary>Sends up to five disciples on an adventure. Those of one squad go as this squad, others as a new team.</summary>
    /// <param name="isFirst">The first adventure of a team takes another time.</param>
    /// <param name="pos1">Who stands at each place; empty for nobody.</param>
    public void NotifyInnerTeamExperRisk(int gotoSceneID, bool isFirst, string pos1, string pos2, string pos3, string pos4, string pos5) =>
        Adventures.Send(gotoSceneID, isFirst, [pos1 ?? "", pos2 ?? "", pos3 ?? "", pos4 ?? "", pos5 ?? ""]);

    /// <summary>The server knows a team now.</summary>
    public void NotifyCreateTeamResult(bool result, int teamId) => Adventures.Confirm(teamId);

    /// <summary>A team has been successful and comes home.</summary>
    /// <param name="itemTb">What it brings is the scripts' business.</param>
    public void ExcuteExperRiskSuccess(int teamId, int sceneId, int sceneLv, LuaTable? itemTb)
    {
        itemTb?.Dispose();
        Adventures.Succeed(teamId, sceneLv);
    }

    /// <summary>A team comes home beaten.</summary>
    public void ExcuteExperRiskFailure(int teamId, int sceneLv, bool isNotException) => Adventures.Fail(teamId, sceneLv);

    /// <summary>Calls back the team of a disciple.</summary>
    public void RecallTeamMembers(string uuid) => Adventures.Recall(uuid);

    /// <summary>Changes the name and the members of a squad; an empty text is a free place.</summary>
    public void UpdateInnerTeamData(int teamId, string teamName, string pos1, string pos2, string pos3, string pos4, string pos5, string pos6) =>
        Adventures.Find(teamId)?.BeSquad(teamName, pos1, pos2, pos3, pos4, pos5, pos6);

    /// <summary>The server has founded a squad: these are its members.</summary>
    public void NofityCreateInnerTeamResult(int teamId, string pos1, string pos2, string pos3, string pos4, string pos5, string pos6) =>
        Adventures.Find(teamId)?.FillSquad(pos1, pos2, pos3, pos4, pos5, pos6);

    /// <summary>Place by place; empty for nobody.</summary>
    public List<string> GetOutTeamMembers(int teamId) => Adventures.Find(teamId)?.GetMemberList() ?? [];

    /// <summary>Who leads a team; an empty text for an unknown one.</summary>
    public string GetLeadTeamUuid(int teamId) => Adventures.Find(teamId)?.GetLeadUuid() ?? "";

    /// <summary>Something begins that all schools take part in, such as a banquet or the boss.</summary>
    /// <param name="actType">1 for the boss; the host only remembers others.</param>
    /// <param name="param1">For the boss, the hit points that it has; param2 those that it began with.</param>
    public void ActivityStart(int actType, int actId, object? param1, object? param2) =>
        ActivityMgr.Instance.ActivityStart((ACTIVITY_TYPE)actType, actId, param1, param2);

    /// <summary>What ActivityStart has begun is over.</summary>
    public void ActivityEnd(int actType) => ActivityMgr.Instance.ActivityEnd((ACTIVITY_TYPE)actType);

    /// <summary>The player takes part in what ActivityStart has begun.</summary>
    /// <param name="isKillByMe">The last blow on the boss will be the player's.</param>
    public void JoinInActivity(int actType, bool isKillByMe) => ActivityMgr.Instance.JoinInActivity((ACTIVITY_TYPE)actType, isKillByMe);

    /// <summary>Forgets an activity without the end that ActivityEnd gives it.</summary>
    public void RemoveActivity(int actType) => ActivityMgr.Instance.RemoveActivity((ACTIVITY_TYPE)actType);

    /// <summary>The server tells how far a banquet or the boss is.</summary>
    public void RefreshActivityParams(int actType, int actId, object? param1, object? param2, object? param3) =>
        ActivityMgr.Instance.RefreshActivityParam((ACTIVITY_TYPE)actType, actId, [param1, param2, param3]);

    /// <summary>All schools together have hurt the boss so much.</summary>
    public void UpdateActivityCombatyUnitHP(int actType, long damageValue) =>
        ActivityMgr.Instance.UpdateCombatUnitHP((ACTIVITY_TYPE)actType, damageValue);

    /// <summary>The player leaves the boss, and sees what he has done to it. A battle that is decided comes to its end at once.</summary>
    public void StopAllWorldBossBattle() => ActivityMgr.Instance.LeaveWorldBoss();
}
