namespace Client;

// People who stand or wander in a scene.
sealed partial class SpawnerManager
{
    /// <summary>Who is to come to the place of a name. The scripts place people by name, and it belongs to whoever was asked for last.</summary>
    readonly Dictionary<string, string> awaited = [];

    /// <summary>The people of the scene by their uids.</summary>
    public Dictionary<string, NpcCombatCtrl> NpcCtrlsDict { get; } = [];

    /// <summary>Nothing for somebody who is not in the scene.</summary>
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

    /// <summary>Clears the place of a name for somebody else. False when he stands there already, or is on his way.</summary>
    internal bool Awaits(string objName, string uuid)
    {
        if (awaited.TryGetValue(objName, out string? coming) && coming == uuid)
            return false;
        if (specNpcGroup.OrNull()?.Transform.Find(objName)?.Object is { } present)
        {
            if (present.Get<NpcCombatCtrl>()?.uuid == uuid)
                return false;
            present.DestroyNow();
        }
        awaited[objName] = uuid;
        return true;
    }

    /// <summary>His model cannot be had now. The next time it is tried again.</summary>
    internal void GiveUp(string objName, string uuid)
    {
        if (awaited.GetValueOrDefault(objName) == uuid)
            awaited.Remove(objName);
    }

    /// <summary>Takes in a model, or destroys it when nobody waits for it any more.</summary>
    internal bool Place(string objName, NpcData person, SceneObject model)
    {
        if (awaited.GetValueOrDefault(objName) != person.uid || !specNpcGroup.IsAlive())
        {
            model.DestroyNow();
            return false;
        }
        awaited.Remove(objName);
        model.Name = objName;
        var place = model.Transform;
        place.SetParent(specNpcGroup.Transform, keepWorld: false);
        (place.LocalScale, place.LocalPosition, place.LocalEuler) = (person.scale, person.position, person.rotation);
        model.SetActive(true);
        return true;
    }

    void ForgetPeople()
    {
        awaited.Clear();
        m_npcDatas.Clear();
        NpcCtrlsDict.Clear();
        m_npcGoDict.Clear();
        DestroyPrevGroupModels(npcGroup.OrNull());
        DestroyPrevGroupModels(specNpcGroup.OrNull());
    }

    static void DestroyPrevGroupModels(SceneObject? parentGo)
    {
        for (int i = 0; i < parentGo?.Transform.ChildCount; i++)
        {
            var unit = parentGo.Transform.Child(i).Object;
            if (unit.Get<CombatUnitCtrl>() is { } known)
                HeadUnitInfoMgr.Instance.RemoveHeadInfo(known.uuid);
            unit.Name = ""; // free at once for whoever comes next
            unit.DestroyLater();
        }
    }
}
