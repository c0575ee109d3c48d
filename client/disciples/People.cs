namespace Client;

/// <summary>
/// Everybody who lives in the school or walks about in it, by uid. Whoever is new waits in the store until it is his turn to get an
/// object, a model and something to do.
/// </summary>
sealed class People : SingletonClass<People>
{
    /// <summary>Where people appear who come from outside.</summary>
    static readonly Vector3 SchoolGate = new(-20.15f, -6.224f, 188.51f);

    /// <summary>The own ones, and during a visit those of the other school. The first child of each is his model.</summary>
    public readonly Dictionary<string, SceneObject> Disciples = [];

    /// <summary>Doormen, ghosts and visitors.</summary>
    public readonly Dictionary<string, SceneObject> Others = [];

    SceneObject? group;

    /// <summary>Holds the own disciples and outlives the scenes.</summary>
    public SceneObject Group => GameUtil.LastingRoot(ref group, GameConst.PlayerGoGroupTag);

    /// <summary>Somebody's model is on its way, and the others wait.</summary>
    public bool IsLoading { get; set; }

    static SceneManager Scene => LuaHelper.GetSceneManager()!;

    /// <summary>What drives a disciple, if he has an object.</summary>
    public static PlayerUnitCtrl? Find(string? uid) => Instance.Disciples.GetValueOrDefault(uid ?? "").OrNull()?.Get<PlayerUnitCtrl>();

    /// <summary>A copy, as teams may break up while it is walked.</summary>
    public static List<PlayerUnitCtrl> Of(PlayerTeamInfo team) => [.. team.GetMemberList().Select(Find).OfType<PlayerUnitCtrl>()];

    /// <summary>Disciples go before doormen, doormen before ghosts.</summary>
    public void LoadWaiting()
    {
        var store = PlayerDataMgr.Instance;
        while (!IsLoading && store.QueDataCount > 0)
            Load(store.DequeueData());
        while (!IsLoading && store.DoormanCount > 0)
            Load(store.DequeueDoormanData());
        while (!IsLoading && store.GhostCount > 0)
            Load(store.DequeueGhostData());
    }

    public void Load(PlayerData record)
    {
        string uid = record.uid ?? "";
        bool isOwn = record.unitType == E_UnitType.Player;
        var people = isOwn ? Disciples : Others;
        if (isOwn && !PlayerDataMgr.Instance.ContainsData(uid) || people.GetValueOrDefault(uid).IsAlive())
            return;
        int modelId = PersonModel.IdOf(record) ?? 0;
        if (ModelRow.Find(modelId) is not { } look)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + modelId);
            PlayerDataMgr.Instance.RemoveData(uid);
            if (record.unitType == E_UnitType.Doorman)
                PlayerDataMgr.Instance.RemainSpawnDoorman++;
            return;
        }
        var person = Make(record, look.Name, isOwn);
        people[uid] = person;
        if (QVAIUtil.GetTagetSceneID(record.aiType) != Scene.sceneID)
        {
            LogUtil.Log($"AI目标场景ID不同，不产生角色模型：{QVAIUtil.GetTagetSceneID(record.aiType)}   {record.name}   {record.aiType}   {record.curSceneId}");
            person.Get<PlayerUnitCtrl>()!.CheckAI(true);
            return;
        }
        person.Transform.Position = record.unitType switch
        {
            E_UnitType.Player => GameConst.preSpawnPos,
            E_UnitType.Doorman => LuaHelper.GetPlayerAIManager()!.GetIndoorEnterPos((BUILDING_NAME_ID)record.lastStageId),
            _ => SchoolGate,
        };
        IsLoading = true;
        PersonModel.Load(person, record, look.Name, null, ended: () => IsLoading = false, missing: () =>
        {
            // a disciple gets his model later, when the scene has changed meanwhile
            if (isOwn)
                person.Get<PlayerUnitCtrl>()!.CheckAI(true);
            else
                person.DestroyNow();
        });
    }

    /// <summary>A logout: nobody is left.</summary>
    public void Forget()
    {
        foreach (string uid in Disciples.Keys)
            Find(uid)?.ClearAllData();
        group.OrNull()?.DestroyNow();
        Disciples.Clear();
        GameUtil.DestroyAll(Others);
    }

    static SceneObject Make(PlayerData record, string name, bool isOwn)
    {
        var person = new SceneObject(name, isOwn ? Instance.Group.Transform : null);
        if (!isOwn)
            person.KeepAcrossScenes();
        var unit = person.Add<PlayerUnitCtrl>();
        (unit.PlayerUnitData, unit.UnitType) = (record, record.unitType);
        unit.InitAITree(person.Add<TreeOwner>());
        return person;
    }
}
