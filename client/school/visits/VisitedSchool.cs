namespace Client;

/// <summary>The school that the player visits: its buildings stand where his own do, and some of its people walk about between them.</summary>
public static class VisitedSchool
{
    const int BoxTip = 12005;

    /// <summary>Begins with what waits, as far as there is room.</summary>
    public static void LoadWaiting()
    {
        var (store, loader) = (BuildDataMgr.Instance, BuildingLoader.Instance);
        bool hasTemplate = SchoolVisit.Instance.IsTemplateShown;
        while (loader.Free >= 1 && !hasTemplate && store.DequeueOtherData() is { } build)
        {
            loader.Free--;
            Payavisit(build);
        }
        while (loader.Free >= 1 && hasTemplate && store.DequeueOtherTemplateData() is { } build)
        {
            loader.Free--;
            Payavisit(build);
            Util.CallMethod("Game.OnLoadTemplateBuildUpdate", null);
        }
    }

    /// <summary>Loads a building. What lies in the school's storage box stays there.</summary>
    public static void Payavisit(BuildData unitData)
    {
        var loader = BuildingLoader.Instance;
        if (unitData.gridIndex <= BuildData.StoredFrom)
        {
            loader.Free++;
            return;
        }
        if (ModelRow.Find(unitData.modelId)?.Name is not { } name)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + unitData.modelId);
            BuildDataMgr.Instance.RemoveData(unitData.uid ?? "");
            loader.Free++;
            return;
        }
        int number = SchoolVisit.Instance.Number;
        loader.LoadModel(name, building =>
        {
            if (number == SchoolVisit.Instance.Number && LuaHelper.GetSceneManager()!.isInOtherSchoolScene)
                Place(building, unitData);
            else
                building.DestroyNow();
        });
    }

    /// <summary>Somebody who walks about.</summary>
    public static void SpawnPayavisitCoatard(uint tempId, int mountModelId, string secondName)
    {
        if (DiscipleRow.Find(tempId) is not { } row || ModelRow.Find(row.ModelId) is not { } look)
        {
            LogUtil.LogError("ObjectManager.SpawnPayavisitCoatard:弟子模版表数据中找不到对应的弟子-->" + tempId);
            return;
        }
        var spawner = LuaHelper.GetSpawnerManager()!;
        spawner.CheckGroupGo();
        var person = new SceneObject(look.Name, spawner.robotsGroup!.Transform);
        person.Transform.Position = GameConst.preSpawnPos;
        var record = new PlayerData
        {
            uid = person.InstanceId.ToString(), tempId = row.Id, name = row.Name, secondName = secondName,
            unitType = E_UnitType.Robot, boundaryLevel = -1, mountModelId = mountModelId,
        };
        People.Instance.Disciples.TryAdd(record.uid, person);
        var unit = person.Add<PlayerUnitCtrl>();
        (unit.PlayerUnitData, unit.UnitType) = (record, record.unitType);
        unit.InitAITree(person.Add<TreeOwner>());
        PersonModel.Load(person, record, look.Name, () =>
        {
            unit.IsInitModel = true;
            unit.StartSetLoopAI(E_AIType.Ramble, true);
        });
    }

    /// <summary>They were among the own disciples.</summary>
    public static void RemovePeople()
    {
        var people = People.Instance.Disciples;
        foreach (var (uid, unit) in people.ToArray())
        {
            if (unit.IsAlive() && unit.Get<PlayerUnitCtrl>()?.UnitType != E_UnitType.Robot)
                continue;
            unit.OrNull()?.DestroyNow();
            people.Remove(uid);
        }
    }

    static void Place(SceneObject building, BuildData build)
    {
        Buildings.RestoreShading(building, build);
        var root = building.Transform;
        root.SetParent(Buildings.Instance.Group.Transform);
        (root.LocalEuler, root.LocalScale, root.Position) = (Vector3.Zero, build.scale, Buildings.PlaceOf(build) with { Y = BuildingLoader.ArrivalHeight });
        var model = root.ChildCount > 0 ? root.Child(0) : root;
        model.LocalEuler = model.LocalEuler with { Y = build.rotationAngle };
        if (build.buildState is not (BuildState.Prepare or BuildState.InBuild))
            model.Object.SetActive(true);

        string uid = build.uid = $"{build.tempId}_{building.InstanceId}";
        building.Add<BuildSnapUnit>().Init(build);
        Buildings.Instance.Objects[uid] = building;
        BuildDataMgr.Instance.AddData(uid, build);
        if (build.IsFunctionBuilding)
            HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(root, build);
        if (build.buildState == BuildState.OpenBox)
        {
            Buildings.Instance.Follow(uid);
            Util.CallMethod("GameUtils.ShowQueText", BoxTip);
        }
        else if (build is { cansteal: true, payavisitCharOid: 0 })
        {
            Buildings.Instance.Follow(uid);
        }
    }
}
