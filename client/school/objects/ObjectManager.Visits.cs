namespace Client;

// The own school makes room for another one, or for a fight before its gates, and comes back.
public sealed partial class ObjectManager
{
    /// <summary>Takes the own school out of the scene. Its records stay.</summary>
    [LuaHidden]
    public void ClearDataBeforePayavisit()
    {
        if (SceneMgr.isInOtherSchoolScene)
            DeletePayavisitData(false); // the player goes on from one school to the next
        // the one whom the camera follows is about to be parked far out
        CameraController.Instance?.ResetForceFollowInfo();
        Util.SetGoGroupActive(GetPlayerGoGroup(), false);
        SpawnerMgr.specNpcGroup.OrNull()?.SetActive(false);
        ActivityMgr.Instance.ClearImmBanquestMember(true);
        PlayerAIMgr.StopSceneAllAI(false);
        foreach (var unit in GetOtherPlayerGoDict().Values.Select(person => person.OrNull()?.Get<PlayerUnitCtrl>()).OfType<PlayerUnitCtrl>().ToArray())
        {
            unit.StopExcuteAI();
            unit.ShowModel(false);
            if (unit.isRiding)
                unit.OnRideMoveEnd(true);
        }
        OnCancelAllBuildUnit();
        DestroyAll(m_buildNpcGoDict);
        HideAllLockUnopenArea();
        HeadBuildInfoMgr.Instance.RemoveAllHeadInfo();
        HeadUnitInfoMgr.Instance.RemoveAllHeadInfo();
        HeadUnitInfoMgr.Instance.ClearTalkCnt();
        (SceneMgr.isInOtherSchoolScene, visit) = (true, visit + 1);
        ResetBuildLoadCntPerFrame();
    }

    /// <summary>Home again.</summary>
    public void OutPayavisit()
    {
        SceneMgr.isInOtherSchoolScene = false;
        HeadUnitInfoMgr.Instance.ClearTalkCnt();
        if (QVGlobalData.Instance.schoolparty_endtime != 0)
        {
            ActivityMgr.Instance.ClearImmBanquestMember(true);
            int guests = Util.CallMethod("ActivityManager.GetPartyJoinTotalCnt") is [{ } count, ..] ? Convert.ToInt32(count) : 0;
            ActivityMgr.Instance.StartImmBanquest(guests, null);
        }
        else
        {
            ActivityMgr.Instance.EndImmBanquest();
        }
        SpawnerMgr.specNpcGroup.OrNull()?.SetActive(true);
        BLoadPlayer = false;
        DeletePayavisitData(true);
        CheckAllNpcInfo(true);
        Util.SetGoGroupActive(GetPlayerGoGroup(), true);
        PlayerAIMgr.StartSceneAllAI(true);
        if (hasReconnectedAway)
            OnReConnectingSuccess();
        ShowAllLockUnopenArea();
    }

    /// <summary>Takes everything out that belongs to the visited school.</summary>
    /// <param name="isRestoreMyData">Loads the own buildings again.</param>
    public void DeletePayavisitData(bool isRestoreMyData)
    {
        HeadBuildInfoMgr.Instance.RemoveAllHeadInfo();
        HeadUnitInfoMgr.Instance.RemoveSpecAllHeadInfo(E_UnitType.Player);
        HeadUnitInfoMgr.Instance.RemoveSpecAllHeadInfo(E_UnitType.Robot);
        HeadUnitInfoMgr.Instance.ShowSpecAllHeadInfo(E_UnitType.Npc);
        var store = BuildDataMgr.Instance;
        store.ClearOtherData();
        DestroyAll(m_buildUnitGoDict);
        foreach (var build in GetAllBuildData())
        {
            if (build.isPayavisit)
            {
                store.RemoveData(build.uid ?? "");
                BuildData.ReclaimObject(build);
            }
            else if (isRestoreMyData && !build.isStorage && (build.IsFunctionBuilding || !isBuildLayoutMode))
            {
                LoadBuild(build, null, false);
            }
        }
        if (isBuildLayoutMode)
            store.GetTemplateBuildDataList().ForEach(store.EnqueueTemplateBuildData);
        ResetBuildLoadCntPerFrame();
        foreach (var (uid, unit) in GetPlayerGos().ToArray())
        {
            if (unit.IsAlive() && unit.Get<PlayerUnitCtrl>()?.UnitType != E_UnitType.Robot)
                continue;
            unit.OrNull()?.DestroyNow();
            GetPlayerGos().Remove(uid);
        }
    }

    /// <summary>Gives the scene's people the views over their heads back. Those of buildings come with these.</summary>
    [LuaHidden]
    public void CheckAllNpcInfo(bool isShow)
    {
        foreach (var group in (SceneObject?[])[SpawnerMgr.npcGroup, SpawnerMgr.specNpcGroup])
        {
            bool isSpecial = group == SpawnerMgr.specNpcGroup;
            for (int i = 0; i < group.OrNull()?.Transform.ChildCount; i++)
            {
                if (group!.Transform.Child(i).Object.Get<NpcCombatCtrl>() is not { } npc
                    || PersonModel.GetOrCreateHeadUnit(npc.Object, npc.unitData) is not { } view || !npc.unitData.isOpen)
                    continue;
                view.Show();
                if (!isSpecial)
                    continue;
                view.isScaleIgnoreCameraZoom = npc.isScaleIgnoreCameraZoom;
                view.UpdateSpecUIInfo(npc.unitData.name ?? "", npc.titleUrl ?? "", npc.showCtrlIndex);
            }
        }
    }
}
