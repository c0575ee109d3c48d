namespace Client;

/// <summary>What the server says of a building.</summary>
public sealed partial class ObjectManager
{
    const int FinishedLog = 120014;

    [LuaHidden]
    public void OnUpdateBuildUnit(BuildData record)
    {
        if (BuildDataMgr.Instance.TryGetData(record.uid ?? "", out var stored))
            ApplyUpdate(record, stored!);
        else
            AdoptOrAdd(record);
    }

    void ApplyUpdate(BuildData record, BuildData stored)
    {
        var before = stored.buildState == BuildState.InBuild && record.buildState == BuildState.UpgradeFinish
            ? BuildState.BuildFinish
            : stored.buildState;
        SceneObject? building = null;
        if (record.buildState is BuildState.BuildFinish or BuildState.UpgradeFinish or BuildState.Leisure
            && (stored.completeTime != 0 || stored.tempId != record.tempId) && record.completeTime == 0)
        {
            building = GetBuildingGo(record.uid ?? "");
            Complete(record, stored, building);
        }
        else if (record.buildState is BuildState.InBuild or BuildState.InUpgrade)
        {
            if (stored.completeTime == 0 && record.completeTime != 0)
                BuildDataMgr.Instance.CurInBuildCount++;
            building = GetBuildingGo(record.uid ?? "");
            stored.TakeState(record);
            HeadBuildInfoMgr.Instance.ShowBuildTimeMenu(building, stored);
        }
        stored.TakeProduction(record);
        // no more: a completion is told by the template and the time that stood there before
        (stored.buildState, stored.buildTypeId) = (record.buildState, record.buildTypeId);
        HeadBuildInfoMgr.Instance.UpdateHeadInfo(stored);

        // one that was under construction when the player came has no portal yet
        if (building.IsAlive() && building.Transform.ChildCount > 0 && stored is { IsFunctionBuilding: true, buildState: not BuildState.InBuild })
            ShowState(stored, building.Transform.Child(0));
        CheckSequeueWall(stored, building);
        if (before == BuildState.BuildFinish && stored.IsFunctionBuilding)
            Util.CallMethod("GuideManager.OnBuildingFinishTrigger", 1, stored.buildTypeId);
    }

    /// <summary>Also when all of it happened while the connection was lost.</summary>
    void Complete(BuildData record, BuildData stored, SceneObject? building)
    {
        if (stored.completeTime != 0)
            BuildDataMgr.Instance.BuildComplete();
        bool isNewModel = ModelNameOf(stored.modelId) != ModelNameOf(record.modelId);
        stored.TakeKind(record);
        stored.TakeModel(record);
        stored.TakeState(record);
        stored.TakePlace(record);

        if (building.IsAlive() && building.Transform.ChildCount > 0)
        {
            var model = building.Transform.Child(0);
            model.Object.SetActive(true);
            // otherwise a move is still on its way to the server, or a template is shown
            bool isWhereItWas = building.Get<BuildSnapUnit>()?.InitOldGridIndex == record.gridIndex;
            TakeTemplatePlace(stored);
            var place = building.Transform.Position;
            UpdateBuildingPosAndRotation(stored.uid ?? "", stored.gridIndex, stored.rotationAngle, stored.rowCount, stored.columCount, true);
            if (building.Get<BuildSnapUnit>()?.IsEnableEditor == true)
                building.Transform.Position = place; // the player has it in the hand
            SetBuildEffectActive(model, Scaffold, false, "");
            SetBuildEffectActive(model, Circle, false, "");
            if (isNewModel)
                ReplaceBuildingModel(stored, building, isWhereItWas);
        }
        if (record.IsDecoration)
            ReopenBuildWindow(record);
        Util.CallMethod("GameLogManager.RecordBuildingLog", FinishedLog, 0, stored.name, stored.level);
    }

    /// <summary>The answer to a construction of the player's own takes over the object that waits for it.</summary>
    void AdoptOrAdd(BuildData record)
    {
        m_cachePrepBuildDict.RemoveAll(entry => !entry.Thing.IsAlive());
        int index = m_cachePrepBuildDict.FindIndex(entry => entry.Build.tempId == record.tempId);
        if (index < 0)
        {
            OnAddBuildUnit(record);
            return;
        }
        var (build, thing) = m_cachePrepBuildDict[index];
        m_cachePrepBuildDict.RemoveAt(index);
        string uid = record.uid ?? "";
        build.uid = record.uid;
        build.TakeKind(record);
        build.TakeProduction(record);
        build.TakePlace(record);
        (build.buildState, build.completeTime) = (BuildState.InBuild, record.completeTime);
        // decorations have no countdown; the view of a new building may have gone on to the next one
        bool hasView = IsViewOf(TempBuild, build);
        if (hasView && record.IsFunctionBuilding)
            HeadBuildInfoMgr.Instance.TryReplaceHeadInfo(TempBuild, build);
        else if (hasView)
            HeadBuildInfoMgr.Instance.RemoveHeadInfo(TempBuild);
        else if (record.IsFunctionBuilding)
            HeadBuildInfoMgr.Instance.ShowBuildTimeMenu(thing, build);
        BuildDataMgr.Instance.AddData(uid, build);
        m_buildUnitGoDict.TryAdd(uid, thing);
        RestoreShading(thing, record);
        thing.Get<BuildSnapUnit>()?.ChangeModelColor(Colour.White, 0);

        if (record.IsFunctionBuilding && thing.Transform.ChildCount > 0)
        {
            var model = thing.Transform.Child(0);
            SetBuildEffectActive(model, ScaffoldOf(build), true, uid);
            SetBuildEffectActive(model, Circle, true, uid);
            if (HasPortal(record))
                SetBuildEffectActive(model, Portal, true, "");
            TellEntrance(record.buildTypeId, model);
            Util.CallMethod("Game.StartSpawnDoorman", null);
        }
        CheckSequeueWall(record, thing);
        InitBuildNPC(record.buildTypeId, record.buildState, thing.Transform);
    }
}
