namespace Client;

// People who stand or wander in a scene.
sealed partial class SpawnerManager
{
    readonly Queue<NpcData> m_npcDatas = [];
    readonly Dictionary<string, SceneObject> m_npcGoDict = [];

    /// <summary>The people of the scene by their uids.</summary>
    public Dictionary<string, NpcCombatCtrl> NpcCtrlsDict { get; } = [];

    [LuaBound]
    public SceneObject? GetSpawnerNPCGo(string uuid) => m_npcGoDict.GetValueOrDefault(uuid);

    public Dictionary<string, SceneObject> GetAllSpawnerGos() => m_npcGoDict;

    /// <summary>A uid that is known already keeps its object.</summary>
    public void AddSpawnerNPCGo(string uuid, SceneObject go) => m_npcGoDict.TryAdd(uuid, go);

    /// <summary>At once, whoever else is on the way.</summary>
    public void ReLoadNPC(NpcData npcData) => LoadNPC(npcData);

    public void LoadNPC(NpcData npcData)
    {
        if (BiologyRow.Require(npcData.tempId) is not { } row || ModelRow.Require(row.ModelId) is not { } look)
            return;
        var load = npcs.Begin();
        var holder = new SceneObject("", npcGroup.OrNull()?.Transform);
        holder.Transform.Position = npcData.position;
        holder.Name = npcData.uid = $"{npcData.tempId}_{holder.InstanceId}";
        AddSpawnerNPCGo(npcData.uid, holder);
        LoadPlayerModel(holder, look.Name, model =>
        {
            try
            {
                // the scene may have been cleared, though the holder lives to the end of the frame
                if (model != null && m_npcGoDict.GetValueOrDefault(npcData.uid) == holder)
                    ShowNpc(npcData, row, holder, model);
            }
            finally
            {
                load.End();
            }
        });
    }

    void ShowNpc(NpcData npcData, BiologyRow row, SceneObject holder, SceneObject model)
    {
        (model.Tag, model.Layer) = (GameConst.NpcTag, Math.Max(Layers.Number("Npc"), 0));
        (model.Transform.LocalScale, model.Transform.LocalPosition) = (new Vector3(row.Scale), Vector3.Zero);
        holder.Transform.LocalEuler = npcData.rotation;
        Passers.Add(holder.Transform, model.Transform);
        bool wanders = npcData.objectType == E_ObjectType.RambleNPC;
        var person = wanders ? holder.Add<RambleNpcCombatCtrl>() : holder.Add<NpcCombatCtrl>();
        npcData.isOpen = Util.CallMethod("FunctionManager.IsOpenNPC", npcData.tempId) is [true, ..];
        if (!npcData.isOpen)
        {
            LogUtil.Log("NPC模型加载结束------但还未开放::" + npcData.tempId);
            holder.SetActive(false);
        }
        person.Init(npcData, npcData.objectType, npcData.objectType == E_ObjectType.Npc);
        person.StartDialog(row.FirstTalk, row.TalkEnd, row.TalkInterval);
        NpcCtrlsDict.TryAdd(npcData.uid!, person);
        (person as RambleNpcCombatCtrl)?.StartRambleAction(null, null, IgnoreAxis.Y, false);
    }
}
