using Practice;

namespace Tests;

/// <summary>What the test scripts need beside the client: its clock, its log, and objects to work on.</summary>
[LuaBound(Name = "Test")]
public static class ScriptTools
{
    static PracticeServer? server;
    static LocalServer? web;
    static string outside = "";

    static ScriptTools() => App.OnReset(() =>
    {
        server?.Dispose();
        web?.Dispose();
        (server, web) = (null, null);
    });

    /// <summary>The log since it was last asked for.</summary>
    internal static List<string> Log { get; } = [];

    public static string Home => Folders.Persistent;

    /// <summary>A file that no script may reach.</summary>
    public static string MakeFileOutside()
    {
        outside = Path.Combine(Directory.CreateTempSubdirectory("outside-").FullName, "note.txt");
        File.WriteAllText(outside, "private");
        return outside;
    }

    public static bool IsWholeOutside() =>
        Directory.GetFileSystemEntries(Path.GetDirectoryName(outside)!).Length == 1 && File.ReadAllText(outside) == "private";

    public static void EnterSchool() =>
        (LuaHelper.GetSceneManager()!.sceneType, LuaHelper.GetSceneManager()!.isEnterGame) = (E_SceneType.Main, true);

    /// <summary>From now on the buildings and people of the school are loaded.</summary>
    public static void OpenSchool() => MsgEvent.Broadcast(Event_Name.StartPreLoadModel, GameConst.MainSceneID);

    /// <summary>From now on buildings and people can have views over them.</summary>
    public static void ShowViews()
    {
        HeadBuildInfoMgr.Instance.Init();
        HeadUnitInfoMgr.Instance.Init();
        LuaHelper.GetPanelManager()!.AddPackage("Skin");
        App.RunFrames(10);
    }

    public static void Frames(int count) => App.RunFrames(count);

    public static string TakeLog()
    {
        string text = string.Join('\n', Log);
        Log.Clear();
        return text;
    }

    public static bool IsQuitting => App.IsQuitting;

    /// <summary>A setting as it lies in the store, behind its whole key.</summary>
    public static string Stored(string key) => Settings.Get(key, "");

    public static Dictionary<string, SceneObject> Things(string key, SceneObject thing) => new() { [key] = thing };

    /// <summary>A copy of a template of the test's content.</summary>
    public static SceneObject Make(string template) => Assets.Find<SceneObject>(template)!.Copy();

    public static Camera MakeCamera() => new SceneObject("eye") { Tag = Camera.MainTag }.Add<Camera>();

    public static UIFilter GiveFilter(UIElement element) => element.Filter = new UIFilter();

    public static float Brightness(UIFilter filter) => filter.Offset.X;

    public static void Store(string key, int value) => Settings.Set(key, value);

    public static void AddDisciple(string uid, uint tempId, SceneObject thing)
    {
        PlayerDataMgr.Instance.AddData(uid, new PlayerData { uid = uid, tempId = tempId });
        LuaHelper.GetObjectManager()!.GetPlayerGos()[uid] = thing;
    }

    public static void AddGuest(string uid) => LuaHelper.GetObjectManager()!.GetOtherPlayerGoDict()[uid] = new SceneObject(uid);

    /// <summary>A disciple's object, without a model and without trees.</summary>
    public static PlayerUnitCtrl GiveLife(string uid)
    {
        if (!PlayerDataMgr.Instance.TryGetData(uid, out var record))
            PlayerDataMgr.Instance.AddData(uid, record = new PlayerData { uid = uid, name = uid });
        var objects = LuaHelper.GetObjectManager()!;
        var thing = objects.GetPlayerGos()[uid] = new SceneObject(uid, objects.GetPlayerGoGroup().Transform);
        var unit = thing.Add<PlayerUnitCtrl>();
        unit.PlayerUnitData = record;
        return unit;
    }

    /// <summary>Doormen and ghosts who have no model yet.</summary>
    public static string WaitingPeople => $"{PlayerDataMgr.Instance.DoormanCount} {PlayerDataMgr.Instance.GhostCount}";

    /// <summary>Ground and cells of a fight, and what its units can do.</summary>
    public static UnitActionAgent MakeField()
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = new Vector3(20, 0, 20), spacing = Vector3.One });
        AStarPathManager.Instance.InitPath(new PathMap(Vector2.Zero, 1, 20, new float[400]).ToBytes());
        foreach (int skill in new[] { 11, 12 })
            QVConfigMgr.Instance.AddSkillData(skill, new UnitSkillData { skillId = skill });
        return new UnitActionAgent { unitActionDataList = [new() { animName = "attack_01", skillId = 11 }] };
    }

    public static QVDamageData MakeHit(string uid, long value) => new() { beUuid = uid, value = value, damageType = E_DamageType.Attack };

    public static SkillBuffData MakeStone() => new() { buffType = E_BuffType.Landification, durationTime = 1 };

    public static TimerManager AddTimer() => AppFacade.Instance.AddManager<TimerManager>("TimeManager");

    public static Component AddCounter() => new SceneObject("counter").Add<Counter>();

    public static UIComponent MakeComponent() => new();

    public static UIImage MakeImage(bool hasPicture) => new() { Texture = hasPicture ? new UITexture(new Texture2D(20, 20)) : null };

    public static UIButton MakeButton() => new();

    public static UIGraph MakeGraph() => new();

    public static UILoader MakeLoader() => new();

    /// <summary>What has been written; starts the writer at the first call.</summary>
    public static string CrashReports()
    {
        Engine.CrashReports.Start("test");
        string file = Path.Combine(Folders.Persistent, "crash-reports.txt");
        return File.Exists(file) ? File.ReadAllText(file) : "";
    }

    public static void SetNetwork(int reach) => Device.Network = (Reach)reach;

    /// <summary>The port of one of the game's servers.</summary>
    public static int StartServer(string role)
    {
        Util.SetString("UserAccount", "player");
        server ??= new PracticeServer(new PracticeOptions { HasOwnClock = true });
        return server.PortOf(Enum.Parse<ServerRole>(role));
    }

    /// <summary>The address of a server that gives everybody the same answer.</summary>
    public static string StartWeb(string answer)
    {
        web = LocalServer.With($"HTTP/1.1 200 OK\r\nContent-Length: {answer.Length}\r\n\r\n{answer}");
        return web.Address;
    }

    /// <summary>The first line of what it was asked last.</summary>
    public static string AskedOfWeb() => web!.Received.Split('\r')[0];

    public static string SettingsFile()
    {
        Settings.Save();
        return File.ReadAllText(Path.Combine(Folders.Persistent, "settings.json"));
    }

    /// <summary>Music and effects of the host.</summary>
    public static List<SoundSource> Sources() => World.Find("GameManager")!.All<SoundSource>();

    public static int PlayingCount() => World.All<SoundSource>().Count(source => source.IsPlaying);
}
