namespace Client;

/// <summary>Whom the scripts bring to the school: people with a title, doormen and ghosts.</summary>
static partial class Util
{
    static readonly Vector3 NpcSize = new(0.8f, 1.8f, 0.8f);

    static int lastVisitor;

    /// <summary>Shows somebody whom the player may talk to from now on.</summary>
    /// <param name="tempHeadGui">The address of a picture for the line above the name; empty for none.</param>
    [LuaBound]
    public static void CheckActiveNpcOpenInfo(int tempId, string? tempHeadGui)
    {
        if (tempId < 0)
            return;
        var inScene = FindNpc(tempId);
        var elsewhere = World.AllTagged(GameConst.NpcTag).Find(person => person.Get<NpcCombatCtrl>()?.unitData.tempId == tempId);
        if (inScene != null)
            UpdateNpcTitleInfo(inScene.Object, inScene, tempHeadGui);
        if (elsewhere?.Get<NpcCombatCtrl>() is { } other && other != inScene)
            UpdateNpcTitleInfo(elsewhere, other, tempHeadGui);
    }

    /// <summary>Places people with a title. Whoever stands there under the same name gives way, unless it is the same person.</summary>
    [LuaBound]
    public static void LoadSpecNpc(LuaTable? npcInfoTb)
    {
        if (npcInfoTb == null)
            return;
        var spawner = LuaHelper.GetSpawnerManager()!;
        spawner.CheckGroupGo();
        using (npcInfoTb)
        {
            foreach (var row in npcInfoTb.ToArray()?.OfType<LuaTable>() ?? [])
            {
                using (row)
                    LoadSpecNpc(spawner, row);
            }
        }
    }

    /// <summary>Visitors who buy come one by one; while the player is elsewhere their purchases are only reported.</summary>
    /// <param name="maxSpawnCnt">How many may wait at a time.</param>
    [LuaBound]
    public static void SpawnOutDiscipleBuyXXS(LuaTable? tempTb, int maxSpawnCnt)
    {
        if (tempTb == null)
            return;
        using (tempTb)
        {
            if (!LuaHelper.GetPlayerAIManager()!.CheckCanExcuteAI(E_AIType.BuyXuanXingShi))
                return;
            bool isHere = LuaHelper.GetSceneManager()!.sceneType == E_SceneType.Main;
            foreach (var row in tempTb.ToArray()?.OfType<LuaTable>() ?? [])
            {
                using (row)
                {
                    var (item, price) = (row.Get<uint?>("buyId") ?? 0, row.Whole("buyCnt"));
                    if (isHere && PlayerDataMgr.Instance.OutPlayerCount < maxSpawnCnt)
                        PlayerDataMgr.Instance.EnqueueOutPlayerData(Visitor(row, item, price));
                    else if (!isHere && item != 0 && price > 0)
                        CallMethod("PlayerAIManager.ExcuteAI", "", (sbyte)E_AIType.BuyXuanXingShi, item, price);
                }
            }
            if (isHere)
                LuaHelper.GetPlayerAIManager()!.StartSpawnOutDisciple();
        }
    }

    /// <summary>Sends somebody to carry between two buildings, when both stand.</summary>
    /// <param name="typeId">The building that he starts from.</param>
    [LuaBound]
    public static void SpawnDoormanGatherMat(uint typeId, uint tempId, string name)
    {
        var building = (BUILDING_NAME_ID)typeId;
        var other = building switch
        {
            BUILDING_NAME_ID.BN_BAIJITANG => BUILDING_NAME_ID.BN_LIANQIFANG,
            BUILDING_NAME_ID.BN_LINGSHIKUANG => BUILDING_NAME_ID.BN_LINGYUNDIAN,
            BUILDING_NAME_ID.BN_FARM => BUILDING_NAME_ID.BN_BAICAOLU,
            _ => building,
        };
        if (PlayerDataMgr.Instance.RemainSpawnDoorman < 1 || !IsBuildingOpen(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, building)
            || !IsBuildingOpen(BUILDING_CATEGORY.BC_FUNCTION_BUILDING, other))
            return;
        PlayerDataMgr.Instance.EnqueueDoormanData(new PlayerData
        {
            uid = NewUid(tempId), tempId = tempId, name = name, lastStageId = typeId, unitType = E_UnitType.Doorman, aiType = E_AIType.Doorman,
        });
    }

    /// <summary>Lets a ghost walk through the school.</summary>
    [LuaBound]
    public static void SpawnGhostPlayer(LuaTable? data)
    {
        if (data == null)
            return;
        using (data)
            PlayerDataMgr.Instance.EnqueueGhostData(new PlayerData
            {
                uid = data.Text("uid"), tempId = (uint)data.Whole("tempId"), name = data.Text("name"), mountModelId = data.Whole("mountModelId"),
                unitType = E_UnitType.Ghost, aiType = (E_AIType)data.Whole("aiType"), curSceneId = data["isLoopAI"] is true ? -1 : 0,
            });
    }

    static PlayerData Visitor(LuaTable row, uint item, int price)
    {
        uint tempId = row.Get<uint?>("tempId") ?? 0;
        return new PlayerData
        {
            uid = NewUid(tempId), tempId = tempId, name = row.Text("name"), coinCount = price, lastStageId = item, mountModelId = row.Whole("mountId"),
            unitType = E_UnitType.OutPlayer, aiType = E_AIType.BuyXuanXingShi,
        };
    }

    static void LoadSpecNpc(SpawnerManager spawner, LuaTable row)
    {
        string objName = row.Text("objName");
        var person = new NpcData
        {
            uid = row.Text("uuid"), name = row.Text("name"), tempId = (uint)row.Whole("tempId"),
            position = Triple(row, ""), rotation = Triple(row, "rot_"), scale = new Vector3(row.Get<float?>("scale") ?? 1),
        };
        if (!spawner.Awaits(objName, person.uid))
            return;
        var panel = (Pack: row.Text("packName_3d"), Name: row.Text("comName_3d"), IsStory: row["isOnlyStory_ui3d"] is true,
            Place: Triple(row, "ui3d_pos_"), Angles: Triple(row, "ui3d_rot_"), Scale: new Vector3(row.Get<float?>("ui3d_scale") ?? 1));
        var (title, page, keepsSize) = (row.Text("titleUrl"), row.Get<int?>("showCtrlIndex") ?? 1, row["isScaleIgnoreCameraZoom"] is true);
        WindowModels.LoadPureModel(row.Whole("modelId"), model =>
        {
            if (!spawner.Place(objName, person, model))
                return;
            var body = model.Add<BoxShape>();
            (body.Size, body.Centre) = (NpcSize, new Vector3(0, NpcSize.Y / 2, 0));
            var npc = model.Add<NpcCombatCtrl>();
            npc.Init(person, E_ObjectType.Npc, true);
            (npc.titleUrl, npc.showCtrlIndex, npc.isScaleIgnoreCameraZoom) = (title, page, keepsSize);
            (npc.packName_3d, npc.comName_3d, npc.isOnlyStory_ui3d) = (panel.Pack, panel.Name, panel.IsStory);
            (npc.ui3d_pos, npc.ui3d_rot, npc.ui3d_scale) = (panel.Place, panel.Angles, panel.Scale);
            if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(person.uid, out var view))
            {
                view.isScaleIgnoreCameraZoom = keepsSize;
                view.UpdateSpecUIInfo(person.name, title, page);
            }
            npc.Show3dUI();
        }, row.Text("animParamName"), row["animParam"], missing: () => spawner.GiveUp(objName, person.uid));
    }

    static Vector3 Triple(LuaTable row, string prefix) => new(row.Number(prefix + "x"), row.Number(prefix + "y"), row.Number(prefix + "z"));

    static string NewUid(uint tempId) => $"{tempId}_{++lastVisitor}";
}
