namespace Client;

/// <summary>The player clicks somebody on the map: the scripts open the window.</summary>
public static class ModelClicks
{
    public static void OnClickModel(SceneObject hitGo)
    {
        var scene = LuaHelper.GetSceneManager()!;
        if (Stage.Current.IsTouchOnUI || !scene.isEnterGame || !hitGo.IsAlive() || QVGlobalData.Instance.isEnableLayoutEditor)
            return;
        if (hitGo.Tag == GameConst.PlayerTag && hitGo.Get<PlayerUnitCtrl>() is { IsShown: true, PlayerUnitData: { } disciple })
            Util.CallMethod("Game.OnClickPlayerModel", disciple);
        if (hitGo.Tag == GameConst.UnitTag && hitGo.Get<ImmBanquestCtrl>() != null)
        {
            var banquet = ActivityMgr.Instance;
            Util.CallMethod("Game.OnClickImmBanquest", scene.isInOtherSchoolScene, banquet.immBanquestOwnerCharOid, banquet.immBanquestEndTime);
            return;
        }
        if (hitGo.Tag != GameConst.NpcTag || NpcOf(hitGo.Transform) is not { } npc)
            return;
        string address = "", id = "";
        if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view))
        {
            (address, id) = (view.mainView.Address, view.mainView.Id);
            view.StopArrowAnim();
        }
        Util.CallMethod("Game.OnClickModel", npc.unitData.tempId, npc.uuid, address, id);
    }

    /// <summary>On the model that was met, or one or two above it.</summary>
    static NpcCombatCtrl? NpcOf(Transform? at)
    {
        for (int i = 0; i < 3 && at != null; i++, at = at.Parent)
        {
            if (at.Object.Get<NpcCombatCtrl>() is { } found)
                return found;
        }
        return null;
    }
}
