namespace Tests.Combat;

/// <summary>
/// Two sides on the ground of the first dungeon, with the game's own models, clips and skills, but without a run around them:
/// whoever makes it says who stands where.
/// </summary>
public sealed class PlayedFight : IDisposable
{
    const int Dungeon = 401;

    readonly PlayedGame game;

    /// <param name="isDrawn">Draws in memory, with the scene around them.</param>
    public PlayedFight(bool isDrawn = false)
    {
        game = new PlayedGame(change: options => options.Engine.Form = isDrawn ? RunForm.Offscreen : RunForm.Headless);
        game.RunToLogin();
        if (isDrawn)
            ShowScene();
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, 0); // the skills are read for the first scene that has units
        var grid = Load("Config/GridData/mg401");
        GridManager.Instance.InitGridInfo((GridDataAgent)grid);
        AStarPathManager.Instance.InitPath((TextAsset)Load("Config/AStarPath/ap401"));
        QVConfigMgr.Instance.ResetSkillEffectMapData((SkillEffectMapAgent)Load("Config/Action/aSkillEffectMap"));
        QVCombatMgr.Instance.SetEffectAgent((EffectAgent)Load("Config/Effect/eCommonCombat"));
        QVCombatMgr.Instance.SetSkillEffectAgent((EffectAgent)Load("Config/Effect/eCommonSkill"));
    }

    public List<string> Errors => game.Errors;

    public List<QVAIController> Disciples { get; } = [];

    public List<QVAIController> Monsters { get; } = [];

    public void Dispose() => game.Dispose();

    public QVAIController AddDisciple(int row, int column, long life, long strength)
    {
        string uid = "d" + Disciples.Count;
        var record = new PlayerData { uid = uid, name = uid, StartHP = life, fightValue = life };
        record.attribute.coatardFinalLingguconsume = strength;
        PlayerDataMgr.Instance.AddData(uid, record);
        var unit = Add<QVPlayerAIController, PlayerCombatCtrl>(uid, "d2001", "a2001", record, E_TeamUnitType.Player, row, column, life);
        Disciples.Add(unit);
        return unit;
    }

    public QVAIController AddMonster(int row, int column, long life)
    {
        string uid = "m" + Monsters.Count;
        var record = new MonsterData { uid = uid, name = uid, curHP = life, maxHP = life };
        MonsterDataMgr.Instance.AddData(uid, record);
        var unit = Add<QVMonsterAIController, MonsterCombatCtrl>(uid, "e3001", "a3001", record, E_TeamUnitType.Monster, row, column, life);
        Monsters.Add(unit);
        TranscriptMgr.Instance.monsterCount++;
        return unit;
    }

    /// <summary>Two crowds in ranks of ten, a few steps apart.</summary>
    public void Face(int disciples, int monsters, long life, long strength)
    {
        for (int i = 0; i < disciples; i++)
            AddDisciple(15 + i % 10, 14 - i / 10, life, strength);
        for (int i = 0; i < monsters; i++)
            AddMonster(15 + i % 10, 20 + i / 10, life);
    }

    /// <summary>Both sides go at each other.</summary>
    public void Begin()
    {
        App.RunFrames(1);
        foreach (var monster in Monsters)
            ((QVMonsterAIController)monster).ManualNofityEnterCombat();
        MsgEvent.Broadcast(Event_Name.OnStartEnterCombat);
    }

    public static long LifeOf(QVAIController unit) => unit.Object.Get<CombatUnitCtrl>()!.hp;

    /// <summary>Counts the frames in which no blow begins, lands or fades, and those among them that make garbage.</summary>
    public (int Quiet, int Wasteful) CountBetweenBlows(int frames)
    {
        bool isBlow = false;
        var listeners = new Listeners();
        listeners.On<QVDamageData>(Event_Name.OnReceiveObjectDamage, _ => isBlow = true);
        listeners.On<string, bool>(Event_Name.OnPlaySoundEffectAtPoint, (_, _) => isBlow = true);
        foreach (var unit in Disciples.Concat(Monsters))
            unit.SharingBlackboard.OnEffectFire += _ => isBlow = true;
        int quiet = 0, wasteful = 0;
        for (var known = Count(); frames > 0; frames--)
        {
            isBlow = false;
            long before = GC.GetAllocatedBytesForCurrentThread();
            App.RunFrames(1);
            bool isWasteful = GC.GetAllocatedBytesForCurrentThread() > before;
            var now = Count();
            if (!isBlow && now == known)
                (quiet, wasteful) = (quiet + 1, wasteful + (isWasteful ? 1 : 0));
            known = now;
        }
        listeners.End();
        return (quiet, wasteful);

        // sounds and effects come and go
        static (int, int, int) Count()
        {
            PoolTemplate[] effects = [.. Pools.Get("CombatCommonEffect")!.Templates, .. Pools.Get("CombatSkillEffect")!.Templates];
            return (World.Objects().Count(), effects.Sum(effect => effect.Spawned.Count), effects.Sum(effect => effect.Parked.Count));
        }
    }

    void ShowScene()
    {
        var scenes = LuaHelper.GetSceneManager()!;
        scenes.LoadScene(Dungeon);
        App.RunFrames(1);
        game.RunUntil(() => !scenes.isCutScene, 900);
        for (int i = 0; i < Stage.Current.Root.Count; i++)
            Stage.Current.Root.At(i).Visible = false; // the panel for the login
    }

    static QVAIController Add<T, TBody>(string uid, string model, string actions, UnitData record, E_TeamUnitType side, int row, int column, long life)
        where T : QVAIController, new() where TBody : CombatUnitCtrl, new()
    {
        var holder = new SceneObject(uid);
        var body = ((SceneObject)Load("Model/" + model)).Copy(parent: holder.Transform);
        body.Name = "Model";
        holder.Transform.Position = QVCombatGridMgr.Instance.GetWorldCenterPos(row, column, ModelPointAnchor.Center);
        var unit = holder.Add<T>();
        unit.Init(uid, QVCombatMgr.Instance.GetOrCreateSetUpData(side).AddSetUp(uid, holder), E_UnitType.None);
        unit.SetActionList((UnitActionAgent)Load("Config/Action/" + actions), record);
        var fighter = holder.Add<TBody>();
        fighter.Init(record, E_ObjectType.None, true);
        fighter.ResetHP(life, life);
        return unit;
    }

    static EngineObject Load(string path)
    {
        EngineObject? loaded = null;
        LuaHelper.GetResManager()!.LoadAsset("BuildABs/" + path, path[(path.LastIndexOf('/') + 1)..], asset => loaded = asset);
        App.RunUntil(() => loaded != null, 60);
        return loaded ?? throw new ArgumentException($"\"{path}\" does not load");
    }
}
