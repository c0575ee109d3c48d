namespace Client;

/// <summary>Models of people: with what they wear and own, on a mount if they have one, their name over their heads.</summary>
static class PersonModel
{
    const string Name = "Model";
    const float HeadOffsetInSchool = 0.65f, HeadOffsetElsewhere = 0.2f;

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    /// <param name="callback">He stands there. Without one he starts with what he has to do.</param>
    /// <param name="missing">He gets no model.</param>
    public static void Load(SceneObject person, PlayerData record, Action? callback, Action? missing)
    {
        if (IdOf(record) is not { } modelId)
        {
            LogUtil.LogError("修真者表找不到该修真者ID：" + record.tempId);
            missing?.Invoke();
        }
        else if (ModelRow.Find(modelId) is not { } row)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + modelId);
            PlayerDataMgr.Instance.RemoveData(record.uid ?? "");
            missing?.Invoke();
        }
        else
        {
            LogUtil.Log($"ObjectManager.LoadPlayerModel：{record}   {row.Name}");
            Load(person, record, row.Name, callback, missing);
        }
    }

    /// <param name="callback">He stands there. Without one he starts with what he has to do.</param>
    /// <param name="ended">Called on every way out, when a mount has come as well.</param>
    public static void Load(SceneObject person, PlayerData record, string resName, Action? callback, Action? missing = null, Action? ended = null)
    {
        bool waitsForMount = false;
        callback ??= () => BeginLife(person, record);
        ModelLoad.Start(resName, isWanted: person.IsAlive, missing: missing, arrived: model =>
        {
            if (record.unitType == E_UnitType.Doorman && Scene.sceneType != E_SceneType.Main)
            {
                // nobody would see him, and another one could have his place
                model.DestroyNow();
                person.DestroyNow();
                return;
            }
            if (person.Transform.Find(Name) != null)
            {
                // another load was faster
                model.DestroyNow();
                callback();
                return;
            }
            PutBelow(person.Transform, model, person.Layer);
            Passers.Add(person.Transform, model.Transform);
            if (record.unitType == E_UnitType.Doorman)
                model.Transform.LocalScale = new Vector3(2);
            Dress(model, record);
            GetOrCreateHeadUnit(model, record);
            if (record.mountModelId <= 0 || ModelRow.Find(record.mountModelId) is not { } mount)
            {
                callback();
                return;
            }
            waitsForMount = true;
            ModelLoad.Start(mount.Name, isWanted: model.IsAlive, missing: callback, ended: ended, arrived: animal =>
            {
                PutBelow(person.Transform, animal, Layers.Number("Mount"));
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

    /// <summary>A mount without a rider, among the disciples.</summary>
    /// <param name="callback">Gets the mount, or nothing for an id below 1. Not called when there is none of that id.</param>
    public static void LoadMount(int modelId, Action<SceneObject?> callback)
    {
        if (ModelRow.Find(modelId) is { } row)
            ModelLoad.Start(row.Name, isWanted: () => true, missing: () => callback(null), arrived: mount =>
            {
                PutBelow(People.Instance.Group.Transform, mount, mount.Layer);
                mount.Name = row.Name;
                callback(mount);
            });
        else if (modelId > 0)
            LogUtil.LogError("LoadMountModel:模型表找不到该模型ID：" + modelId);
        else
            callback(null);
    }

    /// <summary>Shows what a disciple owns on his model, where the model has it.</summary>
    public static void CheckPlayerTrump(PlayerData? record, Transform? model)
    {
        if (record?.unitType == E_UnitType.Player && model.IsAlive()
            && Util.CallMethod("ItemManager.GetTrumpModelNameByUuid", record.uid) is [string { Length: > 0 } name, ..])
            GameUtil.FindChild(model, name + "_fabao", true)?.Object.SetActive(true);
    }

    /// <summary>The view over somebody's head, made if there is none.</summary>
    public static HeadUnitInfo? GetOrCreateHeadUnit(SceneObject? person, UnitData record)
    {
        if (!person.IsAlive())
            return null;
        string uid = record.uid ?? "";
        var view = HeadUnitInfoMgr.Instance.GetOrCreateHeadInfo(uid, person.Transform);
        view?.InitInfo(uid, record, Scene.sceneID == GameConst.MainSceneID ? HeadOffsetInSchool : HeadOffsetElsewhere);
        return view;
    }

    /// <summary>Doormen have no row among the disciples. Nothing for an unknown template.</summary>
    public static int? IdOf(PlayerData record) =>
        record.unitType == E_UnitType.Doorman ? BiologyRow.Find(record.tempId)?.ModelId : DiscipleRow.Find(record.tempId)?.ModelId;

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

    static void PutBelow(Transform parent, SceneObject thing, int layer)
    {
        (thing.Name, thing.Layer) = (Name, layer);
        thing.SetActive(true);
        thing.Transform.SetParent(parent, keepWorld: false);
        (thing.Transform.LocalPosition, thing.Transform.LocalEuler) = (Vector3.Zero, Vector3.Zero);
    }

    static void Dress(SceneObject model, PlayerData record)
    {
        GameUtil.FindChild(model, "shadow", true)?.Object.SetActive(Util.GetQualityLevel() == 0);
        PartEffects.Show(model, record);
        CheckPlayerTrump(record, model.Transform);
    }
}
