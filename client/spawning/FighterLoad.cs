namespace Client;

/// <summary>
/// One fighter on its way from its record to its place in the fight; each side has a class of its own. Where a model has been
/// loaded once in a scene, the next ones are copies of it. Whatever fails, the next load may begin and nobody waits for this
/// fighter any more.
/// </summary>
abstract class FighterLoad(SpawnerManager spawner, LoadLane lane, UnitData record)
{
    const string ActionFolder = "BuildABs/Config/Action/";
    const float CullDelay = 5;

    readonly LoadLane.Load load = lane.Begin();
    readonly int run = spawner.Run;

    SceneObject? holder;
    string actions = "";
    int place;
    bool hasAppeared, hasEnded;

    protected SpawnerManager Spawner => spawner;

    /// <summary>Where it stands in its line-up. Nothing before it does.</summary>
    protected TeamSetUpData? LineUp { get; private set; }

    protected static E_SceneType SceneType => LuaHelper.GetSceneManager()!.sceneType;

    protected abstract string PoolName { get; }

    /// <summary>How many unused copies go at a time.</summary>
    protected virtual int CulledAtOnce => 2;

    protected abstract E_ObjectType Kind { get; }

    protected abstract SceneObject? Group { get; }

    /// <summary>About the vertical axis, in degrees.</summary>
    protected abstract float Heading { get; }

    /// <summary>Made from another one that stands in the scene.</summary>
    protected bool IsCopy { get; private set; }

    /// <summary>What it is going to ride on; 0 for whoever goes on foot.</summary>
    protected int MountId { get; private set; }

    public void Start() => Try(() =>
    {
        if (Prepare() is not { Name.Length: > 0 } look)
        {
            Fail();
            return;
        }
        actions = look.ActionAsset;
        var pool = Pools.Get(PoolName) ?? SpawnerManager.MakePool(PoolName);
        if (pool.Spawn(look.Name) is { } copy)
        {
            Enter(copy, isCopy: true);
            return;
        }
        pool.Remove(look.Name);
        var first = holder = new SceneObject(look.Name, Group.OrNull()?.Transform);
        LoadModel(first, look.Name, model => Try(() =>
        {
            if (model == null || run != spawner.Run)
            {
                Fail();
                return;
            }
            pool.Add(new PoolTemplate(look.Name, first) { CullDelay = CullDelay, CulledAtOnce = CulledAtOnce });
            Enter(first, isCopy: false);
        }));
    });

    /// <summary>Looks up what the tables and scripts know of it. Nothing when it cannot come, which is logged.</summary>
    protected abstract ModelRow? Prepare();

    protected virtual void LoadModel(SceneObject holder, string name, Action<SceneObject?> callback) =>
        spawner.LoadPlayerModel(holder, name, callback);

    protected abstract TeamSetUpData FindLineUp();

    protected virtual int TakePlace(TeamSetUpData lineUp, SceneObject holder) => lineUp.AddSetUp(record.uid!, holder);

    protected abstract QVAIController AddController(SceneObject holder);

    /// <summary>Puts it where it is to appear.</summary>
    protected abstract void Stand(QVAIController controller);

    protected abstract CombatUnitCtrl AddUnit(SceneObject holder);

    /// <summary>Everything is there but what it can do: it waits out of sight, or appears.</summary>
    protected abstract void Appear(QVAIController controller, Transform model);

    /// <summary>Seats it on its mount.</summary>
    protected virtual void GetOn(QVAIController controller, SceneObject mount) { }

    protected virtual void OnEnded() { }

    /// <summary>It never comes, so its side has one less.</summary>
    protected abstract void Miss();

    void Enter(SceneObject unit, bool isCopy)
    {
        (holder, IsCopy) = (unit, isCopy);
        unit.Transform.LocalEuler = new Vector3(0, Heading, 0);
        LineUp = FindLineUp();
        place = TakePlace(LineUp, unit);
        var controller = AddController(unit);
        controller.setUpPos = place;
        // a copy rides only where the one that it was made from does
        bool canRide = !isCopy || controller.rideAnimator.IsAlive();
        if (isCopy)
            GetOff(controller);
        MountId = canRide && record is PlayerData { isRideCombat: true, mountModelId: > 0 } rider ? rider.mountModelId : 0;
        Stand(controller);
        controller.Init(record.uid!, place, E_UnitType.None);
        AddUnit(unit);
        Appear(controller, unit.Transform.Find("Model")!);
        hasAppeared = true;
        LuaHelper.GetResManager()!.LoadAsset(ActionFolder + actions, actions, asset => Try(() =>
        {
            if (asset is UnitActionAgent list && controller.IsAlive())
                controller.SetActionList(list, record);
            if (MountId > 0 && controller.IsAlive())
                LoadMount(controller);
            else
                End();
        }));
    }

    void LoadMount(QVAIController controller)
    {
        if (ModelRow.Find(MountId) is { } row)
            ModelLoad.Start(row.Name, () => controller.IsAlive() && run == spawner.Run, arrived: mount => Try(() =>
            {
                mount.Name = "Model";
                mount.SetActive(true);
                mount.Get<Animator>()?.Set(GameUtil.GetAnimParamHash("iIdle"), 1);
                GetOn(controller, mount);
            }), missing: GoOnFoot, ended: End);
        else
            Try(GoOnFoot);

        void GoOnFoot()
        {
            MountId = 0;
            Stand(controller);
            End();
        }
    }

    /// <summary>Leaves behind what the one rides on that a copy was made from.</summary>
    static void GetOff(QVAIController controller)
    {
        controller.ClearCombatRideInfo();
        var unit = controller.Transform;
        if (controller.animator.OrNull()?.Transform is not { } model || model.Parent == unit || unit.Find("Model") is not { } mount)
            return;
        model.SetParent(unit, keepWorld: false);
        (model.LocalPosition, model.LocalEuler, model.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);
        mount.Object.DestroyNow();
    }

    void Fail()
    {
        if (hasEnded)
            return;
        holder.OrNull()?.DestroyNow();
        if (run == spawner.Run)
        {
            LineUp?.SetUnitDead(place);
            if (!hasAppeared)
                PreSpawnData.GiveUp(Kind);
            Miss();
        }
        End();
    }

    void End()
    {
        if (hasEnded)
            return;
        hasEnded = true;
        load.End();
        if (run != spawner.Run)
            return;
        Util.RemovePreLoadModelCount();
        OnEnded();
    }

    /// <summary>A step that fails ends the load.</summary>
    void Try(Action step)
    {
        bool isDone = false;
        try
        {
            step();
            isDone = true;
        }
        finally
        {
            if (!isDone)
                Fail();
        }
    }
}
