namespace Client;

/// <summary>Models of people: with what they wear and own, on a mount if they have one, their name over their heads.</summary>
public sealed partial class ObjectManager
{
    const string Model = "Model";
    const float HeadOffsetInSchool = 0.65f, HeadOffsetElsewhere = 0.2f;

    /// <param name="callback">He stands there. Without one he starts with what he has to do.</param>
    /// <param name="missing">He gets no model.</param>
    public void LoadPlayerModel(SceneObject parentGo, PlayerData playerData, Action? callback, Action? missing = null)
    {
        if (ModelIdOf(playerData) is not { } modelId)
        {
            LogUtil.LogError("修真者表找不到该修真者ID：" + playerData.tempId);
            missing?.Invoke();
        }
        else if (ModelRow.Find(modelId) is not { } row)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + modelId);
            PlayerDataMgr.Instance.RemoveData(playerData.uid ?? "");
            missing?.Invoke();
        }
        else
        {
            LogUtil.Log($"ObjectManager.LoadPlayerModel：{playerData}   {row.Name}");
            LoadPlayerModel(parentGo, playerData, row.Name, callback, missing);
        }
    }

    /// <param name="callback">He stands there. Without one he starts with what he has to do.</param>
    /// <param name="ended">Called on every way out, when a mount has come as well.</param>
    [LuaHidden]
    public void LoadPlayerModel(SceneObject parentGo, PlayerData playerData, string resName, Action? callback, Action? missing = null,
        Action? ended = null)
    {
        bool waitsForMount = false;
        callback ??= () => BeginLife(parentGo, playerData);
        ModelLoad.Start(resName, isWanted: parentGo.IsAlive, missing: missing, arrived: model =>
        {
            if (playerData.unitType == E_UnitType.Doorman && SceneMgr.sceneType != E_SceneType.Main)
            {
                // nobody would see him, and another one could have his place
                model.DestroyNow();
                parentGo.DestroyNow();
                return;
            }
            if (parentGo.Transform.Find(Model) != null)
            {
                // another load was faster
                model.DestroyNow();
                callback();
                return;
            }
            PutBelow(parentGo.Transform, model, parentGo.Layer);
            Passers.Add(parentGo.Transform, model.Transform);
            if (playerData.unitType == E_UnitType.Doorman)
                model.Transform.LocalScale = new Vector3(2);
            Dress(model, playerData);
            GetOrCreateHeadUnit(model, playerData);
            if (playerData.mountModelId <= 0 || ModelRow.Find(playerData.mountModelId) is not { } mount)
            {
                callback();
                return;
            }
            waitsForMount = true;
            ModelLoad.Start(mount.Name, isWanted: model.IsAlive, missing: callback, ended: ended, arrived: animal =>
            {
                PutBelow(parentGo.Transform, animal, Layers.Number("Mount"));
                Util.Seat(animal, model.Transform);
                model.Get<Animator>()?.Set("bRide", true);
                callback();
            });
        }, ended: () =>
        {
            if (!waitsForMount)
                ended?.Invoke();
        });
    }

    /// <param name="callback">Gets the mount, or nothing for an id below 1. Not called when there is none of that id.</param>
    public void LoadMountModel(int modelId, Action<SceneObject?> callback)
    {
        if (ModelRow.Find(modelId) is { } row)
            LoadMountModel(row.Name, callback);
        else if (modelId > 0)
            LogUtil.LogError("LoadMountModel:模型表找不到该模型ID：" + modelId);
        else
            callback(null);
    }

    /// <summary>A mount without a rider, among the disciples.</summary>
    [LuaHidden]
    public void LoadMountModel(string resName, Action<SceneObject?> callback) =>
        ModelLoad.Start(resName, isWanted: () => true, missing: () => callback(null), arrived: mount =>
        {
            PutBelow(GetPlayerGoGroup().Transform, mount, mount.Layer);
            mount.Name = resName;
            callback(mount);
        });

    /// <summary>Shows what a disciple owns on his model, where the model has it.</summary>
    [LuaHidden]
    public void CheckPlayerTrump(PlayerData? playerData, Transform? modelTran)
    {
        if (playerData?.unitType == E_UnitType.Player && modelTran.IsAlive()
            && Util.CallMethod("ItemManager.GetTrumpModelNameByUuid", playerData.uid) is [string { Length: > 0 } name, ..])
            GameUtil.FindChild(modelTran, name + "_fabao", true)?.Object.SetActive(true);
    }

    /// <summary>The view over somebody's head, made if there is none.</summary>
    [LuaHidden]
    public HeadUnitInfo? GetOrCreateHeadUnit(SceneObject? go, UnitData unitData)
    {
        if (!go.IsAlive())
            return null;
        string uid = unitData.uid ?? "";
        var view = HeadUnitInfoMgr.Instance.GetOrCreateHeadInfo(uid, go.Transform);
        view?.InitInfo(uid, unitData, SceneMgr.sceneID == GameConst.MainSceneID ? HeadOffsetInSchool : HeadOffsetElsewhere);
        return view;
    }

    /// <summary>Ghosts who do the same for ever have no scene of their own.</summary>
    static void BeginLife(SceneObject person, PlayerData record)
    {
        if (person.Get<PlayerUnitCtrl>() is not { } unit)
            return;
        if (record is not { unitType: E_UnitType.Ghost, curSceneId: -1 })
        {
            unit.CheckAI(true);
            return;
        }
        unit.IsInitModel = true;
        unit.StartSetLoopAI(record.aiType, true);
    }

    /// <summary>Doormen have no row among the disciples. Nothing for an unknown template.</summary>
    int? ModelIdOf(PlayerData unit)
    {
        if (unit.unitType == E_UnitType.Doorman)
            return BiologyRow.Find(unit.tempId)?.ModelId;
        using var row = DataTableMgr.GetData(unit.tempId, "CoatardTemplate");
        return row?.Whole("nModelId");
    }

    static void PutBelow(Transform parent, SceneObject thing, int layer)
    {
        (thing.Name, thing.Layer) = (Model, layer);
        thing.SetActive(true);
        thing.Transform.SetParent(parent, keepWorld: false);
        (thing.Transform.LocalPosition, thing.Transform.LocalEuler) = (Vector3.Zero, Vector3.Zero);
    }

    /// <summary>Lights on a disciple that tell how far he has come. Weak machines leave them out.</summary>
    internal void ShowPartEffects(SceneObject model, PlayerData unit)
    {
        if (Util.GetQualityLevel() > 1 && Util.CallMethod("CoatardManager.GetCoatardPartEffectInfo", unit.unitType, unit.uid, unit.tempId,
            unit.boundaryLevel, unit.level) is [LuaTable effects, ..])
            LoadModelPartEffectActive(model, effects);
    }

    void Dress(SceneObject model, PlayerData unit)
    {
        GameUtil.FindChild(model, "shadow", true)?.Object.SetActive(Util.GetQualityLevel() == 0);
        ShowPartEffects(model, unit);
        CheckPlayerTrump(unit, model.Transform);
    }
}
