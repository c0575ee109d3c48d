namespace Client;

/// <summary>What hangs on a building's model: scaffold with its builders, circle of light, portal.</summary>
public static class BuildingEffects
{
    const string Scaffold = "fx_building_up", ScaffoldPoint = "fx_BuildingPoint", Circle = "fx_fazhen", CirclePoint = "fx_Fazhen";
    const string Portal = "fx_ChuanSong", PortalPoint = "fx_ChuanSongPoint";
    const int BuilderPoints = 6;

    /// <summary>Scaffold, portal and entrance, as far as the building is built.</summary>
    public static void ShowState(BuildData build, Transform model)
    {
        bool isBuilt = build.buildState is not (BuildState.Prepare or BuildState.InBuild);
        if (build.IsFunctionBuilding)
        {
            ShowPortal(build, model, isBuilt);
            if (build.buildState == BuildState.InBuild)
                SetBuildEffectActive(model, ScaffoldOf(build), true, build.uid ?? "");
        }
        if (!isBuilt)
            return;
        model.Object.SetActive(true);
        if (build.IsFunctionBuilding)
            TellEntrance(build.buildTypeId, model);
    }

    /// <summary>Its construction begins.</summary>
    public static void ShowConstruction(BuildData build, Transform model)
    {
        string uid = build.uid ?? "";
        SetBuildEffectActive(model, ScaffoldOf(build), true, uid);
        SetBuildEffectActive(model, Circle, true, uid);
        ShowPortal(build, model, true);
        TellEntrance(build.buildTypeId, model);
    }

    /// <summary>Takes scaffold and circle away, whatever hangs there.</summary>
    public static void EndConstruction(Transform model)
    {
        Empty(model, ScaffoldPoint);
        Empty(model, CirclePoint);
    }

    public static void ShowPortal(BuildData build, Transform model, bool on)
    {
        if ((BUILDING_NAME_ID)build.buildTypeId is not (BUILDING_NAME_ID.BN_FARM or BUILDING_NAME_ID.BN_YUANQITAN))
            SetBuildEffectActive(model, Portal, on, "");
    }

    /// <summary>Sends the builders of all buildings of a template home and puts out their circles.</summary>
    public static void OnCloseBuildIngEffect(int buildId)
    {
        foreach (var build in BuildDataMgr.Instance.GetBuildDataList())
        {
            if (build.tempId != buildId || Buildings.Instance.Find(build.uid) is not { Transform.ChildCount: > 0 } building)
                continue;
            var model = building.Transform.Child(0);
            if (model.Find(ScaffoldPoint) is { ChildCount: > 0 } point)
            {
                ForgetBuilders(point.Child(0));
                for (int i = 1; i <= BuilderPoints; i++)
                {
                    if (point.Child(0).Find($"Point{i}") is { ChildCount: > 0 } place)
                        place.Object.DestroyLater();
                }
            }
            if (model.Find(CirclePoint) is { ChildCount: > 0 } circle)
                circle.Child(0).Object.DestroyLater();
        }
    }

    /// <summary>Switches an effect that the model has, or loads a missing one.</summary>
    /// <param name="uid">The building, when the effect only makes sense while it is under construction; else empty.</param>
    static void SetBuildEffectActive(Transform model, string effectName, bool on, string uid)
    {
        if (FindBelow(model, effectName) is { } effect)
            effect.Object.SetActive(on);
        else if (on)
            ModelLoad.Start("BuildABs/Effect/" + effectName, effectName, static () => true, copy => HangEffect(model, effectName, uid, copy));
    }

    static void HangEffect(Transform model, string effectName, string uid, SceneObject copy)
    {
        bool isOver = uid != "" && BuildDataMgr.Instance.TryGetData(uid, out var build) && build!.buildState != BuildState.InBuild;
        var point = model.IsAlive() ? FindBelow(model, PointOf(effectName)) : null;
        // another load of the same effect may have been faster
        if (isOver || point == null || point.Find(effectName) != null)
        {
            copy.DestroyNow();
            return;
        }
        copy.Name = effectName;
        var place = copy.Transform;
        place.SetParent(point, keepWorld: false);
        (place.LocalPosition, place.LocalEuler, place.LocalScale) = (new Vector3(0, 0.15f, 0), Vector3.Zero, Vector3.One);
        if (point.Name == ScaffoldPoint && BuildDataMgr.Instance.TryGetData(uid, out build))
            OnShowBuildIngEffect(uid, build!.tempId);
    }

    static string PointOf(string effectName) =>
        effectName.StartsWith(Scaffold, StringComparison.Ordinal) ? ScaffoldPoint : effectName == Circle ? CirclePoint : PortalPoint;

    static void Empty(Transform model, string point)
    {
        if (GameUtil.FindChild(model, point, true) is not { } filled)
            return;
        for (int i = filled.ChildCount - 1; i >= 0; i--)
        {
            ForgetBuilders(filled.Child(i));
            filled.Child(i).Object.DestroyNow();
        }
    }

    /// <summary>By the exact name, on any level, inactive ones included; never the model itself.</summary>
    static Transform? FindBelow(Transform model, string name) =>
        GameUtil.FindChild(model, name, true) is { } found && found != model ? found : null;

    /// <summary>Puts builders on the points of a scaffold.</summary>
    static void OnShowBuildIngEffect(string uid, uint buildId)
    {
        if (!LuaHelper.GetSceneManager()!.isEnterGame || Util.CallMethod("BuildingManager.GetBuildIngEffectData", buildId) is not { Length: >= 2 } ids
            || Buildings.Instance.Find(uid) is not { Transform.ChildCount: > 0 } building
            || building.Transform.Child(0).Find(ScaffoldPoint) is not { ChildCount: > 0 } point)
            return;
        var effect = point.Child(0);
        for (int i = 0; i < BuilderPoints && i < ids.Length; i++)
        {
            if (ids[i] is not double id || id < 1 || effect.Find($"Point{i + 1}") is not { } place)
                continue;
            if (DiscipleRow.Find((uint)id) is not { } row || ModelRow.Find(row.ModelId) is not { } model)
                continue;
            var figure = new PlayerData
            {
                uid = place.InstanceId.ToString(), tempId = row.Id, name = row.Name, boundaryLevel = -1,
            };
            PersonModel.Load(place.Object, figure, model.Name, null);
        }
    }

    /// <summary>The views over their heads go with them.</summary>
    static void ForgetBuilders(Transform effect)
    {
        for (int i = 1; i <= BuilderPoints; i++)
        {
            if (effect.Find($"Point{i}") is { ChildCount: > 0 } place)
                HeadUnitInfoMgr.Instance.RemoveHeadInfo(place.InstanceId.ToString());
        }
    }

    static string ScaffoldOf(BuildData build) => $"{Scaffold}_{Math.Clamp(build.rowCount, 1, 4)}";

    /// <summary>Whoever goes into the building goes there.</summary>
    static void TellEntrance(int buildTypeId, Transform model)
    {
        if (model.Find(PortalPoint) is { } entrance)
            MsgEvent.Broadcast(Event_Name.OnUpdateIndoorEnterPos, buildTypeId, entrance.Position);
    }
}
