namespace Client;

/// <summary>Brings people into scenes: records wait in queues, and each frame begins the next load of every kind that is free.</summary>
[LuaBound]
public sealed partial class SpawnerManager : Manager
{
    /// <summary>Seated copies of disciples use the lane of the disciples themselves.</summary>
    readonly LoadLane players = new(), robots = new(), monsters = new(), npcs = new();
    readonly Queue<ObjectLoadDataStruct> m_playerReplisomeDatas = [];
    readonly Queue<NpcData> m_npcDatas = [];
    readonly Dictionary<string, SceneObject> m_npcGoDict = [];
    readonly Listeners listeners = new();

    /// <summary>The people of the scene.</summary>
    [LuaBound] public SceneObject? npcGroup { get; set; }

    /// <summary>People whom the scripts have placed.</summary>
    [LuaBound] public SceneObject? specNpcGroup;
    /// <summary>Hold who fights: the waves, monsters, disciples, those of the other school, and copies.</summary>
    [LuaBound] public SceneObject? spawnGroup, monsterGroup, playersGroup, robotsGroup, replisomeGroup;

    /// <summary>Makes the roots, which outlive the scenes.</summary>
    public void CheckGroupGo()
    {
        if (npcGroup.IsAlive())
            return;
        npcGroup = Root("NpcGroup");
        specNpcGroup = Root("SpecNpcGroup");
        spawnGroup = Root("SpawnGroup");
        spawnGroup.Tag = GameConst.SpawnGroupTag;
        monsterGroup = Root("monsterGroup");
        playersGroup = Root("playersGroup");
        robotsGroup = Root("RobotGroup");
    }

    public override void MonoUpdate()
    {
        var run = TranscriptMgr.Instance;
        if (players.IsFree && run.IsInitTranInfo && run.DequeuePlayerData() is { } disciple)
            LoadPlayer(disciple);
        if (players.IsFree && m_playerReplisomeDatas.TryDequeue(out var copy))
            LoadReplisome(copy);
        if (robots.IsFree && RobotDataMgr.Instance.QueDataCount > 0)
            LoadRobot(RobotDataMgr.Instance.DequeueData());
        if (monsters.IsFree)
            LoadNextMonster(run);
        if (npcs.IsFree && m_npcDatas.TryDequeue(out var person))
            LoadNPC(person);
    }

    /// <summary>Loads a unit's model below its object, out of sight. It is destroyed when the object has gone meanwhile.</summary>
    /// <param name="callback">Called once, with nothing when no model could be put there.</param>
    public void LoadPlayerModel(SceneObject parent, string resName, Action<SceneObject?>? callback)
    {
        SceneObject? model = null;
        ModelLoad.Start(resName, parent.IsAlive, loaded =>
        {
            model = loaded;
            model.Name = "Model";
            model.SetActive(true);
            model.Layer = parent.Layer;
            var place = model.Transform;
            place.SetParent(parent.Transform, keepWorld: false);
            (place.LocalEuler, place.LocalScale, place.LocalPosition) = (Vector3.Zero, Vector3.One, GameConst.preSpawnPos);
        }, ended: () => callback?.Invoke(model));
    }

    /// <summary>The same for a monster, which stands where its object is.</summary>
    public void LoadMonsterModel(SceneObject parent, MonsterData record, string? overrideName, string resName, Action<SceneObject?>? callback) =>
        LoadPlayerModel(parent, resName, model =>
        {
            if (model != null)
            {
                model.SetActive(false);
                model.Transform.LocalPosition = Vector3.Zero;
            }
            callback?.Invoke(model);
        });

    protected override void OnFirstFrame()
    {
        listeners.On<int>(Event_Name.StartPreLoadModel, OnStartPreLoadModel);
        listeners.On<SpawnTrigger, bool>(Event_Name.OnSpawnTrigger, OnSpawnTrigger);
        listeners.On(Event_Name.OnTranscriptWaveEnd, OnTranscriptWaveEnd);
        listeners.On(Event_Name.OnTranscriptPlayerAllDead, OnTranscriptPlayerAllDead);
        listeners.On(Event_Name.OnTranscriptRobotAllDead, OnTranscriptRobotAllDead);
        listeners.On<int, int>(Event_Name.ClearPrevSceneData, OnClearPrevSceneData);
        listeners.On<int, int>(Event_Name.OnManualBackMainScene, OnManualBackMainScene);
        listeners.On<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
        listeners.On(Event_Name.OnStartEnterCombat, OnStartEnterCombat);
        listeners.On(Event_Name.OnMovePlayersCombatUnitEnd, OnMovePlayersCombatUnitEnd);
        listeners.On<ACTIVITY_TYPE>(Event_Name.OnActivityStart, OnActivityStart);
        listeners.On<int>(Event_Name.StartNewbieStory, OnStartNewbieStory);
        listeners.On<int>(Event_Name.EndNewbieStory, OnEndNewbieStory);
        listeners.On(Event_Name.ClearAllData, OnClearAllData);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_npcGoDict.Clear();
        StopAllRoutines();
        listeners.End();
    }

    /// <summary>A wave that comes again fights as soon as all of it is there.</summary>
    void LoadNextMonster(TranscriptMgr run)
    {
        if (MonsterDataMgr.Instance.QueDataCount > 0)
        {
            LoadMonster(MonsterDataMgr.Instance.DequeueData());
        }
        else if (run.IsRepeatSpawnMonster)
        {
            run.IsRepeatSpawnMonster = false;
            NotifyStartEnterCombat();
        }
    }

    static SceneObject Root(string name)
    {
        var root = new SceneObject(name);
        root.KeepAcrossScenes();
        return root;
    }
}
