using System.Collections;

namespace Client;

/// <summary>What disciples want of the player: a button over their heads, for which the scripts know the reason.</summary>
public sealed partial class ObjectManager
{
    /// <summary>Seconds after an update of a disciple.</summary>
    const float NeedDelay = 2;

    /// <summary>Asks the scripts whether he needs something, unless his button is there already.</summary>
    public void CheckCoatardNeedList(string uid)
    {
        if (SceneMgr.sceneType is not (E_SceneType.Main or E_SceneType.Indoor) || SceneMgr.isInOtherSchoolScene
            || !PlayerDataMgr.Instance.TryGetData(uid, out var disciple)
            || !HeadUnitInfoMgr.Instance.TryGetHeadInfo(uid, out var view) || !view.IsActive() || view.IsNeedActive()
            || Util.CallMethod("CoatardManager.CheckCoatardNeedList", uid) is not [var answer, ..])
            return;
        using var need = answer as LuaTable;
        if (need?.Get<bool?>("isHint") != true || IsAway(disciple))
        {
            DismissNeed(disciple, view);
            return;
        }
        disciple.isHasHandleNeed = true;
        view.ShowNeedTip(true, need.Text("url"), need.Whole("needType"));
        EngineLog.Plain("产生了一个需求::;" + disciple);
        Util.CallMethod("Game.OnSpawnCoatardNeedHander", null);
    }

    /// <summary>Tells the scripts when nobody needs anything any more.</summary>
    [LuaHidden]
    public void CheckAllCoatardNeedHandlerEnd()
    {
        if (!PlayerDataMgr.Instance.GetPlayerDataDict().Values.Any(disciple => disciple.isHasHandleNeed))
            Util.CallMethod("Game.OnAllCoatardNeedHandlerEnd", null);
    }

    IEnumerator WaitCheckCoatardNeedList(string uid)
    {
        yield return new WaitSeconds(NeedDelay);
        CheckCoatardNeedList(uid);
    }

    void DismissNeed(PlayerData disciple, HeadUnitInfo view)
    {
        if (!disciple.isHasHandleNeed && !view.IsNeedActive())
            return;
        disciple.isHasHandleNeed = false;
        view.ShowNeedTip(false, "", 0);
        CheckAllCoatardNeedHandlerEnd();
    }

    bool IsAway(PlayerData disciple) => disciple.aiType is E_AIType.JoinTeam or E_AIType.ExperRisk
        || UnitOf(disciple.uid)?.curExcuteAI is E_AIType.JoinTeam or E_AIType.ExperRisk;
}
