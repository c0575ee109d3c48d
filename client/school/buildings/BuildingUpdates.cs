namespace Client;

// From a building's message until the picture changes:
//  1. The server's "Building" comes to onBuilding in content/scripts/Module/School.lua; the road up to there is told in NetworkManager.cs.
//  2. The script hands it to Util.UpdateBuildDetail (facade/Util.Buildings.cs), which makes a record of it.
//  3. OnUpdateBuildUnit below brings that to the record in BuildDataMgr, and to the object in Buildings: BuildingEffects.cs hangs up
//     the scaffold or takes it down, BuildingUpgrade.cs gives the building another model, ui/HeadBuildInfoMgr.Views.cs shows the time.
//  4. One without an object waits in BuildDataMgr until BuildingLoader.LoadWaiting, a few each frame, loads its model and places it.

/// <summary>What the server says of a building, brought to its record and its object.</summary>
public static class BuildingUpdates
{
    const int FinishedLog = 120014;

    static BuildDataMgr Store => BuildDataMgr.Instance;

    static Buildings Standing => Buildings.Instance;

    /// <summary>At login.</summary>
    public static void OnAddBuildUnit(BuildData record)
    {
        string uid = record.uid ?? "";
        record.isStorage = record.gridIndex <= BuildData.StoredFrom;
        if (Store.ContainsData(uid))
        {
            Store.UpdateData(uid, record);
            return;
        }
        Store.AddData(uid, record);
        if (!record.isStorage)
            Store.EnqueueData(record);
    }

    /// <summary>The answer to a change of the whole layout.</summary>
    public static void OnUpdateBuildPosInfoUnit(BuildData record)
    {
        if (Standing.Find(record.uid) is not { } building)
            return;
        building.SetActive(true);
        building.Transform.Position = Buildings.PlaceOf(record);
        Buildings.Turn(building, record.rotationAngle);
        building.Get<BuildSnapUnit>()?.Settle();
    }

    public static void OnUpdateBuildUnit(BuildData record)
    {
        if (Store.TryGetData(record.uid ?? "", out var stored))
            ApplyUpdate(record, stored!);
        else if (NewBuilding.Instance.TakeWaiting(record.tempId) is var (build, thing))
            Adopt(record, build, thing);
        else
            OnAddBuildUnit(record);
    }

    static void ApplyUpdate(BuildData record, BuildData stored)
    {
        var before = stored.buildState == BuildState.InBuild && record.buildState == BuildState.UpgradeFinish
            ? BuildState.BuildFinish
            : stored.buildState;
        SceneObject? building = null;
        if (record.buildState is BuildState.BuildFinish or BuildState.UpgradeFinish or BuildState.Leisure
            && (stored.completeTime != 0 || stored.tempId != record.tempId) && record.completeTime == 0)
        {
            building = Standing.Find(record.uid);
            Complete(record, stored, building);
        }
        else if (record.buildState is BuildState.InBuild or BuildState.InUpgrade)
        {
            if (stored.completeTime == 0 && record.completeTime != 0)
                Store.CurInBuildCount++;
            building = Standing.Find(record.uid);
            stored.TakeState(record);
            HeadBuildInfoMgr.Instance.ShowBuildTimeMenu(building, stored);
        }
        stored.TakeProduction(record);
        // no more: a completion is told by the template and the time that stood there before
        (stored.buildState, stored.buildTypeId) = (record.buildState, record.buildTypeId);
        HeadBuildInfoMgr.Instance.UpdateHeadInfo(stored);

        // one that was under construction when the player came has no portal yet
        if (building.IsAlive() && building.Transform.ChildCount > 0 && stored is { IsFunctionBuilding: true, buildState: not BuildState.InBuild })
            BuildingEffects.ShowState(stored, building.Transform.Child(0));
        NextWall.CheckSequeueWall(stored, building);
        if (before == BuildState.BuildFinish && stored.IsFunctionBuilding)
            Util.CallMethod("GuideManager.OnBuildingFinishTrigger", 1, stored.buildTypeId);
    }

    /// <summary>Also when all of it happened while the connection was lost.</summary>
    static void Complete(BuildData record, BuildData stored, SceneObject? building)
    {
        if (stored.completeTime != 0)
            Store.BuildComplete();
        bool isNewModel = ModelRow.Find(stored.modelId)?.Name != ModelRow.Find(record.modelId)?.Name;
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
            BuildingUpgrade.TakeTemplatePlace(stored);
            var place = building.Transform.Position;
            Standing.Place(stored.uid ?? "", stored.gridIndex, stored.rotationAngle, stored.rowCount, stored.columCount, true);
            if (building.Get<BuildSnapUnit>()?.IsEnableEditor == true)
                building.Transform.Position = place; // the player has it in the hand
            BuildingEffects.EndConstruction(model);
            if (isNewModel)
                BuildingUpgrade.ReplaceBuildingModel(stored, building, isWhereItWas);
        }
        if (record.IsDecoration)
            NewBuilding.ReopenWindow(record);
        Util.CallMethod("GameLogManager.RecordBuildingLog", FinishedLog, 0, stored.name, stored.level);
    }

    /// <summary>The answer to a construction of the player's own takes over the object that waits for it.</summary>
    static void Adopt(BuildData record, BuildData build, SceneObject thing)
    {
        build.uid = record.uid;
        build.TakeKind(record);
        build.TakeProduction(record);
        build.TakePlace(record);
        (build.buildState, build.completeTime) = (BuildState.InBuild, record.completeTime);
        // decorations have no countdown; the view of a new building may have gone on to the next one
        bool hasView = NewBuilding.HasViewOf(build);
        if (hasView && record.IsFunctionBuilding)
            HeadBuildInfoMgr.Instance.TryReplaceHeadInfo(NewBuilding.Uid, build);
        else if (hasView)
            HeadBuildInfoMgr.Instance.RemoveHeadInfo(NewBuilding.Uid);
        else if (record.IsFunctionBuilding)
            HeadBuildInfoMgr.Instance.ShowBuildTimeMenu(thing, build);
        Store.AddData(build.uid ?? "", build);
        Standing.Objects.TryAdd(build.uid ?? "", thing);
        Buildings.RestoreShading(thing, record);
        thing.Get<BuildSnapUnit>()?.ChangeModelColor(Colour.White, 0);

        if (record.IsFunctionBuilding && thing.Transform.ChildCount > 0)
        {
            BuildingEffects.ShowConstruction(build, thing.Transform.Child(0));
            Util.CallMethod("Game.StartSpawnDoorman", null);
        }
        NextWall.CheckSequeueWall(record, thing);
        BuildingNpcs.Instance.InitBuildNPC(record.buildTypeId, record.buildState, thing.Transform);
    }
}
