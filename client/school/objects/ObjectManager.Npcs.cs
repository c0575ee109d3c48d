namespace Client;

/// <summary>The people who stand in front of the buildings they belong to, and taps on models.</summary>
public sealed partial class ObjectManager
{
    readonly Queue<NpcData> m_buildNpcDataQue = [];
    bool m_bLoadBuildNpc;

    void InitBuildNPC(int typeId, BuildState state, Transform? root)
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
                    m_buildNpcDataQue.Enqueue(new NpcData
                    {
                        objectType = (E_ObjectType)person.Whole("objectType"), tempId = person.Get<uint>("tempId"),
                        name = person.Text("name"), isOpen = person.Get<bool>("isOpen"),
                        gridIndex = number, position = new Vector3(2 * number - 2, 0, 0), parent = GameUtil.FindChild(root, "npcPoint", true),
                    });
                }
            }
        }
    }

    void LoadBuildNpcs()
    {
        while (!m_bLoadBuildNpc && m_buildNpcDataQue.TryDequeue(out var person))
            LoadBuildNpc(person);
    }

    void LoadBuildNpc(NpcData npcData)
    {
        if (!npcData.parent.IsAlive())
            return;
        if (BiologyRow.Require(npcData.tempId) is not { } row || ModelRow.Require(row.ModelId) is not { } look)
            return;
        m_bLoadBuildNpc = true;
        var root = new SceneObject("", npcData.objectType == E_ObjectType.RambleNPC ? null : npcData.parent);
        root.Transform.LocalPosition = npcData.position;
        root.Name = npcData.uid = $"{npcData.tempId}_{root.InstanceId}";
        SpawnerMgr.LoadPlayerModel(root, look.Name, model =>
        {
            m_bLoadBuildNpc = false;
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
        foreach (var (uid, gone) in m_buildNpcGoDict)
        {
            if (!gone.IsAlive())
                m_buildNpcGoDict.Remove(uid);
        }
        m_buildNpcGoDict[npcData.uid!] = root;
        // without it nobody could talk to them, or find the shopkeeper of an activity
        bool wanders = npcData.objectType == E_ObjectType.RambleNPC;
        var person = wanders ? root.Add<RambleNpcCombatCtrl>() : root.Add<NpcCombatCtrl>();
        person.Init(npcData, npcData.objectType, false);
        if (!wanders)
            return;
        person.StartDialog(row.FirstTalk, row.TalkEnd, row.TalkInterval);
        ((RambleNpcCombatCtrl)person).StartRambleAction(null, null, IgnoreAxis.Y, false);
    }

    void OnClickModel(SceneObject hitGo)
    {
        if (Stage.Current.IsTouchOnUI || !SceneMgr.isEnterGame || !hitGo.IsAlive() || QVGlobalData.Instance.isEnableLayoutEditor)
            return;
        if (hitGo.Tag == GameConst.PlayerTag && hitGo.Get<PlayerUnitCtrl>() is { IsShown: true, PlayerUnitData: { } disciple })
            Util.CallMethod("Game.OnClickPlayerModel", disciple);
        if (hitGo.Tag == GameConst.UnitTag && hitGo.Get<ImmBanquestCtrl>() != null)
        {
            var banquet = ActivityMgr.Instance;
            Util.CallMethod("Game.OnClickImmBanquest", SceneMgr.isInOtherSchoolScene, banquet.immBanquestOwnerCharOid, banquet.immBanquestEndTime);
            return;
        }
        if (hitGo.Tag != GameConst.NpcTag || NpcOf(hitGo.Transform) is not { } npc)
            return;
        string address = "", id = "";
        if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(npc.uuid, out var view))
        {
            (address, id) = (view.mainView.Address, view.mainView.Id);
            view.StopArrowAnim();
        }
        Util.CallMethod("Game.OnClickModel", npc.unitData.tempId, npc.uuid, address, id);
    }

    /// <summary>On the model that was met, or one or two above it.</summary>
    static NpcCombatCtrl? NpcOf(Transform? at)
    {
        for (int i = 0; i < 3 && at != null; i++, at = at.Parent)
        {
            if (at.Object.Get<NpcCombatCtrl>() is { } found)
                return found;
        }
        return null;
    }
}
