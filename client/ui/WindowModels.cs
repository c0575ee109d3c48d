namespace Client;

/// <summary>
/// Copies of models and effects for windows and whoever else asks: they belong to the receiver. A script function is called once, and let go of
/// uncalled when there is nothing to hand over.
/// </summary>
public static class WindowModels
{
    const string ModelFolder = "BuildABs/Model/", FlatFolder = "BuildABs/Other/";
    const int NoMount = -1;

    /// <summary>A disciple or creature for a window, with what it owns and on its mount, if it has any.</summary>
    /// <param name="func">Gets the model, which is still switched off, and the mount.</param>
    public static void LoadUIModelAsync(int modelID, string? uuid, int mountId, LuaFunction? func, bool isEnableUICut) =>
        LoadCopy(ModelFolder, NameOf(modelID), func, model =>
        {
            if (!string.IsNullOrEmpty(uuid) && PlayerDataMgr.Instance.TryGetData(uuid, out var record))
                PersonModel.CheckPlayerTrump(record, model.Transform);
            if (mountId == NoMount || ModelRow.Find(mountId) is not { } mount)
            {
                FinishModel(model, func, isEnableUICut, null);
                return;
            }
            ModelLoad.Start(mount.Name, isWanted: model.IsAlive, arrived: animal => Seat(model, animal, isEnableUICut),
                missing: () => FinishModel(model, func, isEnableUICut, null), ended: () => func?.Dispose());

            void Seat(SceneObject rider, SceneObject animal, bool isCut)
            {
                animal.SetActive(true);
                animal.Layer = Math.Max(Layers.Number("Mount"), 0);
                Util.ResetTransform(animal.Transform, isPos: true, isRot: true, isScale: true, isLocal: true);
                if (isCut)
                    Util.SetModelSimpleShader(animal, true);
                rider.Transform.SetParent(GameUtil.FindChild(animal, "RidePoint", true) ?? animal.Transform, keepWorld: false);
                Util.ResetTransform(rider.Transform, isPos: true, isRot: true, isScale: true, isLocal: true);
                FinishModel(rider, func, isCut, animal);
            }
        }, isKept: true);

    public static void LoadUIModelAsync(string resName, LuaFunction? func, bool isEnableUICut) =>
        LoadCopy(ModelFolder, resName, func, model => FinishModel(model, func, isEnableUICut, null));

    /// <summary>At once.</summary>
    public static void LoadUIModel(int modelID, LuaFunction? func, bool isEnableUICut) =>
        LoadCopy(ModelFolder, NameOf(modelID), func, model => FinishModel(model, func, isEnableUICut, null), isAsync: false);

    public static void LoadUIBuildModel(int modelID, Action<SceneObject> callback, bool isEnableUICut) =>
        LoadCopy(ModelFolder, NameOf(modelID), null, model =>
        {
            PrepareBuilding(model, isEnableUICut);
            callback(model);
        });

    public static void LoadUIBuildModel(int modelID, LuaFunction? func, bool isEnableUICut) =>
        LoadCopy(ModelFolder, NameOf(modelID), func, model =>
        {
            PrepareBuilding(model, isEnableUICut);
            func?.Call(model);
        });

    /// <summary>A figure of flat parts.</summary>
    public static void LoadSkeletonAnimation(string name, LuaFunction? func, bool isAsync) =>
        LoadCopy(FlatFolder, name, func, figure =>
        {
            figure.SetActive(false);
            ResetSkeletonAnimationShader(figure);
            func?.Call(figure);
        }, isAsync);

    public static void LoadUIEffect(string effectName, LuaFunction? func) => LoadEffect(AppConst.uiEffectFileName, effectName, func, isAsync: true);

    /// <param name="callback">Called in every case, perhaps with nothing.</param>
    public static void LoadUIEffect(string effectName, Action<SceneObject?> callback) => LoadEffect(AppConst.uiEffectFileName, effectName, callback, isAsync: true);

    public static void LoadEffect(string effectName, LuaFunction? func) => LoadEffect(AppConst.effectFileName, effectName, func, isAsync: false);

    public static void LoadEffect(string effectName, Action<SceneObject?> callback) => LoadEffect(AppConst.effectFileName, effectName, callback, isAsync: false);

    /// <summary>A model as it is.</summary>
    /// <param name="callback">Not called when the model cannot be had.</param>
    /// <param name="paramName">A parameter of the model's animator, or nothing.</param>
    /// <param name="missing">Called in its place then.</param>
    public static void LoadPureModel(int modelID, Action<SceneObject> callback, string? paramName, object? animParam, Action? missing = null) =>
        LoadCopy(ModelFolder, NameOf(modelID), null, model => Hand(model, callback, paramName, animParam), missing: missing);

    public static void LoadPureModel(int modelID, LuaFunction? func, string? paramName, object? animParam) =>
        LoadCopy(ModelFolder, NameOf(modelID), func, model => Hand(model, handed => func?.Call(handed), paramName, animParam));

    /// <summary>Lets windows show the whole figure.</summary>
    public static void ResetSkeletonAnimationShader(SceneObject? figure) => Util.ResetCutoutModelParam(figure, isCutout: false, isSkeletal2D: true);

    /// <summary>Lets the parts that carry the number of a model shine through what hides them. Nothing in the game asks for it yet.</summary>
    public static void ChangeOccTransShader(int modelID, SceneObject? model)
    {
        if (!model.IsAlive() || GameUtil.FindShader("K/OccTransVF") is not { } shader)
            return;
        string number = modelID.ToString();
        foreach (var material in model.AllBelow<Renderer>(inactive: true).Where(view => view.Name.Contains(number)).SelectMany(view => view.Materials))
            material.Shader = shader;
    }

    static void Hand(SceneObject model, Action<SceneObject> callback, string? paramName, object? animParam)
    {
        GameUtil.PlayAnim(model.Get<Animator>(), paramName ?? "", animParam);
        callback(model);
    }

    static void FinishModel(SceneObject model, LuaFunction? func, bool isEnableUICut, SceneObject? mount)
    {
        model.SetActive(false);
        Util.SetModelSimpleShader(model, isEnableUICut);
        if (model.Get<Animator>() is { } animator)
        {
            model.GetOrAdd<SimpleUnitCtrl>();
            if (mount != null)
                animator.Set("bRide", true);
        }
        using (func)
            func?.Call(model, mount);
    }

    static void PrepareBuilding(SceneObject model, bool isEnableUICut)
    {
        model.SetActive(false);
        if (model.Transform.ChildCount == 0)
            return;
        var house = model.Transform.Child(0).Object;
        house.SetActive(true);
        if (house.Get<MeshView>() is { } own)
            Util.SetShader(own, LuaHelper.GetResManager()!.LoadShader(isEnableUICut ? "SimpleUnlitCutout_UI" : "SimpleUnlitCutout"));
        else
            Util.SetModelSimpleShader(house, isEnableUICut);
    }

    static void LoadEffect(string folder, string name, LuaFunction? func, bool isAsync) => LoadCopy(folder, name, func, effect =>
    {
        effect.SetActive(false);
        func?.Call(effect);
    }, isAsync);

    static void LoadEffect(string folder, string name, Action<SceneObject?> callback, bool isAsync) => LoadCopy(folder, name, null, effect =>
    {
        effect.SetActive(false);
        callback(effect);
    }, isAsync, missing: () => callback(null));

    static string? NameOf(int modelID)
    {
        if (ModelRow.Find(modelID) is { } row)
            return row.Name;
        LogUtil.LogError("模型表找不到该模型ID：" + modelID);
        return null;
    }

    /// <param name="name">Nothing when there is no such thing.</param>
    /// <param name="isKept">The function is still needed when the copy has arrived; otherwise it ends then.</param>
    static void LoadCopy(string folder, string? name, LuaFunction? func, Action<SceneObject> arrived, bool isAsync = true, Action? missing = null, bool isKept = false)
    {
        if (name == null)
        {
            func?.Dispose();
            missing?.Invoke();
            return;
        }
        bool hasArrived = false;
        ModelLoad.Start(folder + name, name, static () => true, model =>
        {
            hasArrived = true;
            arrived(model);
        }, missing, ended: () =>
        {
            if (!isKept || !hasArrived)
                func?.Dispose();
        }, isAsync);
    }
}
