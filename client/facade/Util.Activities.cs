namespace Client;

/// <summary>What the scripts ask and want of the disciples' lives. Nothing happens for an unknown uid.</summary>
static partial class Util
{
    const int MostSent = 5;

    /// <summary>Above it the ids begin that teams get when they are founded.</summary>
    const int LastReservedTeam = 110;

    /// <summary>The object that carries whom the scripts have dismissed.</summary>
    internal const string Dismissed = "Dismissed";

    /// <summary>Gives a disciple something to do, by its number; isLoopAI lets him do it again and again.</summary>
    /// <param name="aiType">A number of E_AIType.</param>
    [LuaBound]
    public static void StartPlayerSpecAI(string uuid, sbyte aiType, bool isShow, bool isLoopAI, bool isUpdateRemote) =>
        People.Find(uuid)?.StartPlayerSpecAI((E_AIType)aiType, isShow, isLoopAI, isUpdateRemote);

    /// <summary>Lets a disciple choose what he does next. The scripts call it when one of their own activities is over.</summary>
    [LuaBound]
    public static void StartExcuteNextPlayerAI(string uuid) => People.Find(uuid)?.CheckExcuteNextAI();

    /// <summary>Interrupts what a disciple does.</summary>
    [LuaBound]
    public static void StopPlayerAI(string uuid) => People.Find(uuid)?.StopExcuteAI();

    /// <summary>Lets a disciple begin anew what he is doing.</summary>
    [LuaBound]
    public static void ResetStartPlayerAI(string uuid) => People.Find(uuid)?.ResetStartExcuteAI();

    /// <summary>The number of what a disciple is doing.</summary>
    [LuaBound]
    public static sbyte GetCoatardCurAI(string uuid) => (sbyte)(People.Find(uuid)?.curExcuteAI ?? E_AIType.None);

    /// <summary>What a disciple is doing; whoever belongs to a team counts as away with it.</summary>
    [LuaBound]
    public static sbyte GetPlayerCurAIType(string uuid) => People.Find(uuid) is { teamId: > LastReservedTeam, PlayerUnitData.isExistTeam: true }
        ? (sbyte)E_AIType.ExperRisk
        : GetCoatardCurAI(uuid);

    /// <summary>Lets somebody who has nothing better to do sell what he has found.</summary>
    [LuaBound]
    public static void ForceIdleCoatardToSaleItem(string uuid)
    {
        if (People.Find(uuid) is { curExcuteAI: not (E_AIType.ExperRisk or E_AIType.SaleItem or E_AIType.Healing or E_AIType.JoinTeam) } unit)
            unit.ForceExcuteAI(E_AIType.SaleItem, GameConst.MainSceneID, true);
    }

    /// <summary>Changes how long the team is away that the player follows.</summary>
    [LuaBound]
    public static void ResetExperRiskLeftTime(float leftTime)
    {
        if (LeaderOf(QVGlobalData.Instance.TrackTeamId) is { curExcuteAI: E_AIType.ExperRisk } leader)
            leader.riskLeftCycleTime = leftTime;
    }

    /// <summary>Seconds until a team comes back; 0 for one that is not away.</summary>
    [LuaBound]
    public static int GetCoatardExperienceBackTime(int teamId) =>
        LeaderOf(teamId) is { riskLeftCycleTime: > 0 } leader ? (int)leader.GetRiskRemainTime() : 0;

    /// <summary>Sends everybody on an adventure, five to a team.</summary>
    /// <param name="gotoSceneId">Below 1 the scripts choose.</param>
    [LuaBound]
    public static void FroceFreePlayersToExperRisk(int gotoSceneId)
    {
        string[] uuids = [.. People.Instance.Disciples.Values.Select(person => person.OrNull()?.Get<PlayerUnitCtrl>()?.PlayerUnitData?.uid).OfType<string>()];
        foreach (string[] group in uuids.Chunk(MostSent))
        {
            if (gotoSceneId < 1 && CallMethod("PlayerAIManager.GetRiskGotoSceneID", group[0]) is [double chosen, ..])
                gotoSceneId = (int)chosen;
            Adventures.Send(gotoSceneId, false, [.. group, .. Enumerable.Repeat("", MostSent - group.Length)]);
        }
    }

    /// <summary>Somebody leaves the school for good.</summary>
    [LuaBound]
    public static void DiscardCoatard(string uuid)
    {
        TeamMembers.LeaveAll(uuid);
        if (People.Instance.Disciples.Remove(uuid, out var person) && person.IsAlive())
        {
            person.Get<PlayerUnitCtrl>()?.StopExcuteAI();
            person.DestroyNow();
        }
        HeadUnitInfoMgr.Instance.RemoveHeadInfo(uuid);
        if (!PlayerDataMgr.Instance.TryGetData(uuid, out var disciple))
            return;
        PlayerDataMgr.Instance.RemoveData(uuid);
        disciple.Destroy();
    }

    /// <summary>The player has given somebody what he needed.</summary>
    [LuaBound]
    public static void CompleteHandleCoatardNeed(string uuid)
    {
        if (PlayerDataMgr.Instance.TryGetData(uuid, out var disciple))
            disciple.isHasHandleNeed = false;
        HeadUnitInfoMgr.Instance.ShowNeedTip(uuid, false, 0, "");
        DiscipleNeeds.CheckAllMet();
    }

    /// <summary>Gives those another chance who have not found their way.</summary>
    [LuaBound]
    public static void ResetAllWayWardPlayerAI(bool isResetPos)
    {
        foreach (var person in People.Instance.Disciples.Values.ToArray())
        {
            if (person.OrNull()?.Get<PlayerUnitCtrl>() is { searchPathFaliureCnt: > 0 } unit)
                unit.ResetWayWardState(isResetPos);
        }
    }

    /// <summary>Forgets doormen, ghosts or visitors, who stop where they are and go with the scene, or when another school takes its place.</summary>
    /// <param name="isRemoveAllSame">False: only the first.</param>
    /// <param name="unitType">A number of E_UnitType.</param>
    [LuaBound]
    public static void RemoveOtherPlayerByType(sbyte unitType, bool isRemoveAllSame)
    {
        var others = People.Instance.Others;
        foreach (var (uid, person) in others.ToArray())
        {
            if (person.OrNull()?.Get<PlayerUnitCtrl>() is not { } unit || unit.UnitType != (E_UnitType)unitType)
                continue;
            unit.StopExcuteAI();
            others.Remove(uid);
            // whoever rides is on his way out; the others would outlive the scene
            if (person.Transform.Parent == null)
                person.Transform.SetParent((World.Find(Dismissed) ?? new SceneObject(Dismissed)).Transform);
            if (!isRemoveAllSame)
                return;
        }
    }

    /// <summary>From now on disciples may join teams.</summary>
    [LuaBound]
    public static void OpenJoinTeamAI() => LuaHelper.GetPlayerAIManager()!.OpenJoiningTeamAI();

    /// <summary>Nobody looks for a team until the scripts allow it again.</summary>
    [LuaBound]
    public static void UnopenJoinTeamAI() => LuaHelper.GetPlayerAIManager()!.UnopenJoiningTeamAI();

    /// <summary>The camera lets go of whomever it follows.</summary>
    [LuaBound]
    public static void ResetForceFollowInfo() => CameraController.Instance?.ResetForceFollowInfo();

    /// <summary>Shows a disciple at his book in the library, or takes him away from it.</summary>
    [LuaBound]
    public static void NotifyLearnSkillResult(bool isSuccess, string uuid) => LuaHelper.GetSpawnerManager()!.NotifyLearnSkillResult(isSuccess, uuid);

    static PlayerUnitCtrl? LeaderOf(int teamId) =>
        PlayerDataMgr.Instance.TryGetTeam(teamId, out var team) ? People.Find(team.GetLeadUuid()) : null;

    /// <summary>The behaviour tree of an activity. Those from 40 on belong to the scripts.</summary>
    public static string AITypeToResName(E_AIType type) => type < E_AIType.SpecAI
        ? QVAIUtil.GetAIResName(type)
        : CallMethod("PlayerAIManager.GetAIResName", type)?[0]?.ToString() ?? "";
}
