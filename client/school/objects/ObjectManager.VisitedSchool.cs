namespace Client;

/// <summary>The school that the player visits, in the place of his own.</summary>
public sealed partial class ObjectManager
{
    const int BoxTip = 12005;

    /// <summary>Each visit has a number: what was loaded for an earlier one does not belong here.</summary>
    int visit;

    /// <summary>Loads a building of the visited school. What lies in its storage box stays there.</summary>
    [LuaHidden]
    public void Payavisit(BuildData unitData)
    {
        if (unitData.gridIndex <= BuildData.StoredFrom)
        {
            buildLoadCntPerFrame++;
            return;
        }
        if (ModelNameOf(unitData.modelId) is not { } name)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + unitData.modelId);
            BuildDataMgr.Instance.RemoveData(unitData.uid ?? "");
            buildLoadCntPerFrame++;
            return;
        }
        int number = visit;
        LoadModel(name, building =>
        {
            if (number == visit && SceneMgr.isInOtherSchoolScene)
                PlaceVisited(building, unitData);
            else
                building.DestroyNow();
        });
    }

    /// <summary>Somebody of the visited school, who walks about in it.</summary>
    [LuaHidden]
    public void SpawnPayavisitCoatard(uint tempId, int mountModelId, string secondName)
    {
        using var row = DataTableMgr.GetData(tempId, "CoatardTemplate");
        if (row == null || ModelRow.Find(row.Whole("nModelId")) is not { } look)
        {
            LogUtil.LogError("ObjectManager.SpawnPayavisitCoatard:弟子模版表数据中找不到对应的弟子-->" + tempId);
            return;
        }
        SpawnerMgr.CheckGroupGo();
        var person = new SceneObject(look.Name, SpawnerMgr.robotsGroup!.Transform);
        person.Transform.Position = GameConst.preSpawnPos;
        var record = new PlayerData
        {
            uid = person.InstanceId.ToString(), tempId = (uint)row.Whole("nCoatardId"), name = row.Text("szName"), secondName = secondName,
            unitType = E_UnitType.Robot, boundaryLevel = -1, mountModelId = mountModelId,
        };
        GetPlayerGos().TryAdd(record.uid, person);
        var unit = person.Add<PlayerUnitCtrl>();
        (unit.PlayerUnitData, unit.UnitType) = (record, record.unitType);
        unit.InitAITree(person.Add<TreeOwner>());
        PersonModel.Load(person, record, look.Name, () =>
        {
            unit.IsInitModel = true;
            unit.StartSetLoopAI(E_AIType.Ramble, true);
        });
    }

    void LoadVisited()
    {
        var store = BuildDataMgr.Instance;
        while (buildLoadCntPerFrame >= 1 && !isOtherSchoolBuildLayoutMode && store.DequeueOtherData() is { } build)
        {
            buildLoadCntPerFrame--;
            Payavisit(build);
        }
        while (buildLoadCntPerFrame >= 1 && isOtherSchoolBuildLayoutMode && store.DequeueOtherTemplateData() is { } build)
        {
            buildLoadCntPerFrame--;
            Payavisit(build);
            Util.CallMethod("Game.OnLoadTemplateBuildUpdate", null);
        }
    }

    void PlaceVisited(SceneObject building, BuildData build)
    {
        Util.SetSceneObjectGray(building, false, build.IsDecoration ? RestoreDecoration : "");
        var root = building.Transform;
        root.SetParent(GetBuildingGoGroup().Transform);
        (root.LocalEuler, root.LocalScale, root.Position) = (Vector3.Zero, build.scale, PlaceOf(build) with { Y = ArrivalHeight });
        var model = root.ChildCount > 0 ? root.Child(0) : root;
        model.LocalEuler = model.LocalEuler with { Y = build.rotationAngle };
        if (build.buildState is not (BuildState.Prepare or BuildState.InBuild))
            model.Object.SetActive(true);

        string uid = build.uid = $"{build.tempId}_{building.InstanceId}";
        building.Add<BuildSnapUnit>().Init(build);
        m_buildUnitGoDict[uid] = building;
        BuildDataMgr.Instance.AddData(uid, build);
        if (build.IsFunctionBuilding)
            GetOrCreateHeadBuild(root, build);
        if (build.buildState == BuildState.OpenBox)
        {
            SetFollowBuilding(uid);
            Util.CallMethod("GameUtils.ShowQueText", BoxTip);
        }
        else if (build is { cansteal: true, payavisitCharOid: 0 })
        {
            SetFollowBuilding(uid);
        }
    }
}
