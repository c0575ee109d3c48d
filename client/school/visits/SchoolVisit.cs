namespace Client;

/// <summary>The own school makes room for another one, or for a fight before its gates, and comes back. Its records stay all the while.</summary>
public sealed class SchoolVisit : SingletonClass<SchoolVisit>
{
    /// <summary>The connection came back while another school was shown: the own one is to be put right when it returns.</summary>
    bool hasReconnectedAway;

    /// <summary>Each visit has a number: what was loaded for an earlier one does not belong here.</summary>
    public int Number { get; private set; }

    /// <summary>The visited school is shown in another layout than its owner's.</summary>
    public bool IsTemplateShown { get; set; }

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    /// <summary>Takes the own school out of the scene.</summary>
    public void ClearDataBeforePayavisit()
    {
        if (Scene.isInOtherSchoolScene)
            DeletePayavisitData(false); // the player goes on from one school to the next
        // the one whom the camera follows is about to be parked far out
        CameraController.Instance?.ResetForceFollowInfo();
        Util.SetGoGroupActive(People.Instance.Group, false);
        LuaHelper.GetSpawnerManager()!.specNpcGroup.OrNull()?.SetActive(false);
        ActivityMgr.Instance.ClearImmBanquestMember(true);
        LuaHelper.GetPlayerAIManager()!.StopSceneAllAI(false);
        foreach (var unit in People.Instance.Others.Values.Select(person => person.OrNull()?.Get<PlayerUnitCtrl>()).OfType<PlayerUnitCtrl>().ToArray())
        {
            unit.StopExcuteAI();
            unit.ShowModel(false);
            if (unit.isRiding)
                unit.OnRideMoveEnd(true);
        }
        Buildings.Instance.TakeDownOwn();
        BuildingNpcs.Instance.Remove();
        World.Find(Util.Dismissed)?.DestroyNow();
        LockedAreas.Instance.HideAllLockUnopenArea();
        HeadBuildInfoMgr.Instance.RemoveAllHeadInfo();
        HeadUnitInfoMgr.Instance.RemoveAllHeadInfo();
        HeadUnitInfoMgr.Instance.ClearTalkCnt();
        (Scene.isInOtherSchoolScene, Number) = (true, Number + 1);
        BuildingLoader.Instance.ResetFree();
    }

    /// <summary>Home again.</summary>
    public void OutPayavisit()
    {
        Scene.isInOtherSchoolScene = false;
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
        LuaHelper.GetSpawnerManager()!.specNpcGroup.OrNull()?.SetActive(true);
        People.Instance.IsLoading = false;
        DeletePayavisitData(true);
        CheckAllNpcInfo(true);
        Util.SetGoGroupActive(People.Instance.Group, true);
        LuaHelper.GetPlayerAIManager()!.StartSceneAllAI(true);
        if (hasReconnectedAway)
            OnReConnectingSuccess();
        LockedAreas.Instance.ShowAllLockUnopenArea();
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
        Buildings.Instance.Clear();
        bool isTemplateShown = Buildings.Instance.IsTemplateShown;
        foreach (var build in store.GetBuildDataList())
        {
            if (build.isPayavisit)
            {
                store.RemoveData(build.uid ?? "");
                BuildData.ReclaimObject(build);
            }
            else if (isRestoreMyData && !build.isStorage && (build.IsFunctionBuilding || !isTemplateShown))
            {
                BuildingLoader.Instance.LoadBuild(build, null, false);
            }
        }
        if (isTemplateShown)
            store.GetTemplateBuildDataList().ForEach(store.EnqueueTemplateBuildData);
        BuildingLoader.Instance.ResetFree();
        VisitedSchool.RemovePeople();
    }

    /// <summary>The buildings are as the server has them now, unless the own school is not there: then they are when it returns.</summary>
    public void OnReConnectingSuccess()
    {
        hasReconnectedAway = Scene.isInOtherSchoolScene;
        if (hasReconnectedAway)
            return;
        NewBuilding.Instance.ForgetWaiting();
        LockedAreas.Instance.RemoveOpened();
    }

    /// <summary>After a logout there is nothing to put right.</summary>
    public void Forget() => hasReconnectedAway = false;

    /// <summary>Gives the scene's people the views over their heads back. Those of buildings come with these.</summary>
    static void CheckAllNpcInfo(bool isShow)
    {
        var spawner = LuaHelper.GetSpawnerManager()!;
        foreach (var group in (SceneObject?[])[spawner.npcGroup, spawner.specNpcGroup])
        {
            bool isSpecial = group == spawner.specNpcGroup;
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
