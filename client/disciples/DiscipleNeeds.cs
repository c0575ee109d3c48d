using System.Collections;

namespace Client;

/// <summary>What disciples want of the player: a button over their heads, for which the scripts know the reason.</summary>
static class DiscipleNeeds
{
    /// <summary>Seconds after an update of a disciple.</summary>
    const float Delay = 2;

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    /// <summary>Asks the scripts whether he needs something, unless his button is there already.</summary>
    public static void Check(string uid)
    {
        if (Scene.sceneType is not (E_SceneType.Main or E_SceneType.Indoor) || Scene.isInOtherSchoolScene
            || !PlayerDataMgr.Instance.TryGetData(uid, out var disciple)
            || !HeadUnitInfoMgr.Instance.TryGetHeadInfo(uid, out var view) || !view.IsActive() || view.IsNeedActive()
            || Util.CallMethod("CoatardManager.CheckCoatardNeedList", uid) is not [var answer, ..])
            return;
        using var need = answer as LuaTable;
        if (need?.Get<bool?>("isHint") != true || IsAway(disciple))
        {
            Dismiss(disciple, view);
            return;
        }
        disciple.isHasHandleNeed = true;
        view.ShowNeedTip(true, need.Text("url"), need.Whole("needType"));
        EngineLog.Plain("产生了一个需求::;" + disciple);
        Util.CallMethod("Game.OnSpawnCoatardNeedHander", null);
    }

    public static void CheckSoon(string uid)
    {
        LuaHelper.GetObjectManager()!.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return new WaitSeconds(Delay);
            Check(uid);
        }
    }

    /// <summary>Tells the scripts when nobody needs anything any more.</summary>
    public static void CheckAllMet()
    {
        if (!PlayerDataMgr.Instance.GetPlayerDataDict().Values.Any(disciple => disciple.isHasHandleNeed))
            Util.CallMethod("Game.OnAllCoatardNeedHandlerEnd", null);
    }

    static void Dismiss(PlayerData disciple, HeadUnitInfo view)
    {
        if (!disciple.isHasHandleNeed && !view.IsNeedActive())
            return;
        disciple.isHasHandleNeed = false;
        view.ShowNeedTip(false, "", 0);
        CheckAllMet();
    }

    static bool IsAway(PlayerData disciple) => disciple.aiType is E_AIType.JoinTeam or E_AIType.ExperRisk
        || People.Find(disciple.uid)?.curExcuteAI is E_AIType.JoinTeam or E_AIType.ExperRisk;
}
