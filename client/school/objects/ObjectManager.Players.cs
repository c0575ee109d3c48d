namespace Client;

/// <summary>Whoever lives in the school gets an object, a model and something to do, one after the other.</summary>
public sealed partial class ObjectManager
{
    /// <summary>Where people appear who come from outside.</summary>
    static readonly Vector3 SchoolGate = new(-20.15f, -6.224f, 188.51f);

    /// <summary>Disciples go before doormen, doormen before ghosts.</summary>
    void LoadPlayers()
    {
        var store = PlayerDataMgr.Instance;
        while (!BLoadPlayer && store.QueDataCount > 0)
            LoadPlayer(store.DequeueData());
        while (!BLoadPlayer && store.DoormanCount > 0)
            LoadPlayer(store.DequeueDoormanData());
        while (!BLoadPlayer && store.GhostCount > 0)
            LoadPlayer(store.DequeueGhostData());
    }

    void LoadPlayer(PlayerData playerData)
    {
        string uid = playerData.uid ?? "";
        bool isOwn = playerData.unitType == E_UnitType.Player;
        var people = isOwn ? m_playerGoDict : m_otherPlayerGoDict;
        if (isOwn && !PlayerDataMgr.Instance.ContainsData(uid) || people.GetValueOrDefault(uid).IsAlive())
            return;
        int modelId = ModelIdOf(playerData) ?? 0;
        if (ModelRow.Find(modelId) is not { } look)
        {
            LogUtil.LogError("模型表找不到该模型ID：" + modelId);
            PlayerDataMgr.Instance.RemoveData(uid);
            if (playerData.unitType == E_UnitType.Doorman)
                PlayerDataMgr.Instance.RemainSpawnDoorman++;
            return;
        }
        var person = MakePlayer(playerData, look.Name, isOwn);
        people[uid] = person;
        var unit = person.Get<PlayerUnitCtrl>()!;
        if (QVAIUtil.GetTagetSceneID(playerData.aiType) != SceneMgr.sceneID)
        {
            LogUtil.Log($"AI目标场景ID不同，不产生角色模型：{QVAIUtil.GetTagetSceneID(playerData.aiType)}   {playerData.name}   {playerData.aiType}   {playerData.curSceneId}");
            unit.CheckAI(true);
            return;
        }
        person.Transform.Position = playerData.unitType switch
        {
            E_UnitType.Player => GameConst.preSpawnPos,
            E_UnitType.Doorman => PlayerAIMgr.GetIndoorEnterPos((BUILDING_NAME_ID)playerData.lastStageId),
            _ => SchoolGate,
        };
        BLoadPlayer = true;
        LoadPlayerModel(person, playerData, look.Name, null, ended: () => BLoadPlayer = false, missing: () =>
        {
            // a disciple may get his model later
            if (!isOwn)
                person.DestroyNow();
        });
    }

    SceneObject MakePlayer(PlayerData playerData, string name, bool isOwn)
    {
        var person = new SceneObject(name, isOwn ? GetPlayerGoGroup().Transform : null);
        if (!isOwn)
            person.KeepAcrossScenes();
        var unit = person.Add<PlayerUnitCtrl>();
        (unit.PlayerUnitData, unit.UnitType) = (playerData, playerData.unitType);
        unit.InitAITree(person.Add<TreeOwner>());
        return person;
    }
}
