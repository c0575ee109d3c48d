namespace Client;

/// <summary>The people who stand in front of the buildings they belong to, or walk about near them. Their models come one by one.</summary>
public sealed class BuildingNpcs : SingletonClass<BuildingNpcs>
{
    readonly Queue<NpcData> waiting = [];
    bool isLoading;

    public Dictionary<string, SceneObject> Objects { get; } = [];

    public void InitBuildNPC(int typeId, BuildState state, Transform? root)
    {
        if ((BUILDING_NAME_ID)typeId is BUILDING_NAME_ID.BN_FARM or BUILDING_NAME_ID.BN_LINGSHIKUANG or BUILDING_NAME_ID.BN_YUANQITAN
            || state == BuildState.Prepare || !root.IsAlive())
            return;
        int sceneId = Util.GetBuildIndoorSceneID((BUILDING_NAME_ID)typeId);
        if (Util.CallMethod("BuildingManager.GetBuildNpcInfos", sceneId) is not [LuaTable people, ..])
            return;
        using (people)
        {
            int number = 0;
            foreach (var entry in people.ToArray() ?? [])
            {
                if (entry is not LuaTable person)
                    continue;
                using (person)
                {
                    number++;
                    waiting.Enqueue(new NpcData
                    {
                        objectType = (E_ObjectType)person.Whole("objectType"), tempId = person.Get<uint>("tempId"),
                        name = person.Text("name"), isOpen = person.Get<bool>("isOpen"),
                        gridIndex = number, position = new Vector3(2 * number - 2, 0, 0), parent = GameUtil.FindChild(root, "npcPoint", true),
                    });
                }
            }
        }
    }

    public void LoadWaiting()
    {
        while (!isLoading && waiting.TryDequeue(out var person))
            LoadBuildNpc(person);
    }

    /// <summary>The player goes into a room: those who walk about rest until he comes out.</summary>
    public void Rest()
    {
        foreach (var wanderer in Wanderers())
        {
            wanderer.StopExcuteAI();
            wanderer.Object.SetActive(false);
        }
    }

    public void GoOn()
    {
        foreach (var wanderer in Wanderers())
        {
            wanderer.Object.SetActive(true);
            wanderer.StartRambleAction(null, null, IgnoreAxis.Y, false);
        }
    }

    /// <summary>They come again with their buildings.</summary>
    public void Remove() => GameUtil.DestroyAll(Objects);

    void LoadBuildNpc(NpcData npcData)
    {
        if (!npcData.parent.IsAlive())
            return;
        if (BiologyRow.Require(npcData.tempId) is not { } row || ModelRow.Require(row.ModelId) is not { } look)
            return;
        isLoading = true;
        var root = new SceneObject("", npcData.objectType == E_ObjectType.RambleNPC ? null : npcData.parent);
        root.Transform.LocalPosition = npcData.position;
        root.Name = npcData.uid = $"{npcData.tempId}_{root.InstanceId}";
        LuaHelper.GetSpawnerManager()!.LoadPlayerModel(root, look.Name, model =>
        {
            isLoading = false;
            if (model != null)
                ShowBuildNpc(npcData, row, root, model);
        });
    }

    void ShowBuildNpc(NpcData npcData, BiologyRow row, SceneObject root, SceneObject model)
    {
        (model.Tag, model.Layer) = (GameConst.NpcTag, Math.Max(Layers.Number("Npc"), 0));
        (model.Transform.LocalScale, model.Transform.LocalPosition) = (new Vector3(row.Scale), Vector3.Zero);
        root.Transform.LocalEuler = npcData.rotation;
        Passers.Add(root.Transform, model.Transform);
        root.SetActive(npcData.isOpen);
        foreach (var (uid, gone) in Objects)
        {
            if (!gone.IsAlive())
                Objects.Remove(uid);
        }
        Objects[npcData.uid!] = root;
        // without it nobody could talk to them, or find the shopkeeper of an activity
        bool wanders = npcData.objectType == E_ObjectType.RambleNPC;
        var person = wanders ? root.Add<RambleNpcCombatCtrl>() : root.Add<NpcCombatCtrl>();
        person.Init(npcData, npcData.objectType, false);
        if (!wanders)
            return;
        person.StartDialog(row.FirstTalk, row.TalkEnd, row.TalkInterval);
        ((RambleNpcCombatCtrl)person).StartRambleAction(null, null, IgnoreAxis.Y, false);
    }

    RambleNpcCombatCtrl[] Wanderers() => [.. Objects.Values.Select(person => person.OrNull()?.Get<RambleNpcCombatCtrl>()).OfType<RambleNpcCombatCtrl>()];
}
