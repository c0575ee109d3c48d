namespace Client;

/// <summary>What hangs on a building's model: scaffold, circle of light, portal, and the people who live in it.</summary>
public sealed partial class ObjectManager
{
    const string Scaffold = "fx_building_up", ScaffoldPoint = "fx_BuildingPoint", Circle = "fx_fazhen", CirclePoint = "fx_Fazhen";
    const int BuilderPoints = 6;

    /// <summary>
    /// Switches an effect that the model has, or loads a missing one. The plain names of scaffold and circle, switched off,
    /// take away whatever hangs there.
    /// </summary>
    /// <param name="uid">The building, when the effect only makes sense while it is under construction; else empty.</param>
    void SetBuildEffectActive(Transform? model, string effectName, bool on, string uid)
    {
        if (!model.IsAlive())
            return;
        if (!on && effectName is (Scaffold or Circle))
        {
            if (GameUtil.FindChild(model, PointOf(effectName), true) is { } filled)
            {
                for (int i = filled.ChildCount - 1; i >= 0; i--)
                {
                    ForgetBuilders(filled.Child(i));
                    filled.Child(i).Object.DestroyNow();
                }
            }
            return;
        }
        if (FindBelow(model, effectName) is { } effect)
            effect.Object.SetActive(on);
        else if (on)
            ResManager.LoadPrefabAsync("BuildABs/Effect/" + effectName, effectName, copy => HangEffect(model, effectName, uid, copy as SceneObject));
    }

    void HangEffect(Transform model, string effectName, string uid, SceneObject? copy)
    {
        if (copy == null)
            return;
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
        effectName.StartsWith(Scaffold, StringComparison.Ordinal) ? ScaffoldPoint
        : effectName.StartsWith(Circle, StringComparison.Ordinal) ? CirclePoint
        : effectName + "Point";

    /// <summary>By the exact name, on any level, inactive ones included; never the model itself.</summary>
    static Transform? FindBelow(Transform model, string name) =>
        GameUtil.FindChild(model, name, true) is { } found && found != model ? found : null;

    /// <summary>Puts builders on the points of a scaffold.</summary>
    void OnShowBuildIngEffect(string uid, uint buildId)
    {
        if (!SceneMgr.isEnterGame || Util.CallMethod("BuildingManager.GetBuildIngEffectData", buildId) is not { Length: >= 2 } ids
            || GetBuildingGo(uid) is not { Transform.ChildCount: > 0 } building
            || building.Transform.Child(0).Find(ScaffoldPoint) is not { ChildCount: > 0 } point)
            return;
        var effect = point.Child(0);
        for (int i = 0; i < BuilderPoints && i < ids.Length; i++)
        {
            if (ids[i] is not double id || id < 1 || effect.Find($"Point{i + 1}") is not { } place)
                continue;
            using var row = DataTableMgr.GetData((int)id, "CoatardTemplate");
            if (row == null || ModelNameOf(row.Whole("nModelId")) is not { } model)
                continue;
            var figure = new PlayerData
            {
                uid = place.InstanceId.ToString(), tempId = row.Get<uint>("nCoatardId"), name = row.Text("szName"), boundaryLevel = -1,
            };
            PersonModel.Load(place.Object, figure, model, null);
        }
    }

    /// <summary>Sends the builders of all buildings of a template home and puts out their circles.</summary>
    public void OnCloseBuildIngEffect(int buildId)
    {
        foreach (var build in GetAllBuildData())
        {
            if (build.tempId != buildId || GetBuildingGo(build.uid ?? "") is not { Transform.ChildCount: > 0 } building)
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

    /// <summary>The views over their heads go with them.</summary>
    static void ForgetBuilders(Transform effect)
    {
        for (int i = 1; i <= BuilderPoints; i++)
        {
            if (effect.Find($"Point{i}") is { ChildCount: > 0 } place)
                HeadUnitInfoMgr.Instance.RemoveHeadInfo(place.InstanceId.ToString());
        }
    }
}
