namespace Tests.Interface;

/// <summary>A school without models: a camera over a flat ground, the game's own views, and scripts that remember what they were told.</summary>
public abstract class HeadTest : Resources.ResourceTest
{
    protected HeadTest()
    {
        Layers.Set("Ground", 8);
        Layers.Set("BuildUnit", 9);
        foreach (string package in new[] { "CommonPack", "SchoolLayoutEditor", "ItemIcon", "ItemFace", "Skin" })
        {
            string folder = $"{Repository.Content}/interface/";
            Pack("UI/" + package, [], [.. Directory.GetFiles(folder + package).Append(folder + "look.txt")
                .Select(file => ($"{package}/{Path.GetFileName(file)}", File.ReadAllText(file)))]);
        }
        Pack("BuildABs/Model/build_outdoor_article_033_parent", [], ("build_outdoor_article_033_parent.object", """
            object build_outdoor_article_033_parent
              object body tag=BuildUnit layer=BuildUnit
                component BoxShape size=1,3,1
                object HeadPoint position=0,3,0
            """));
        Start();
        var scripts = LuaHelper.GetLuaManager()!;
        scripts.InitLuaEnv();
        scripts.Lua!.Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/ui/heads.lua")), "=heads.lua");

        HeadBuildInfoMgr.Instance.Init();
        HeadUnitInfoMgr.Instance.Init();
        foreach (string package in new[] { "Skin", "ItemIcon", "ItemFace" })
            LuaHelper.GetPanelManager()!.AddPackage(package);
        GridManager.Instance.InitGridInfo(new GridDataAgent
        {
            renderTo = new Vector3(300, 0, 340), spacing = new Vector3(2), position = new Vector3(-175, 0.1f, -277),
        });
        var ground = new SceneObject("ground") { Layer = 8 };
        ground.Transform.Position = new Vector3(0, 0.02f, 0);
        ground.Add<BoxShape>().Size = new Vector3(400, 0, 400);
        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        Rig = CameraController.Create();
        Rig.Init(new CameraData
        {
            position = new Vector3(0, 60, 77), rotation = new Vector3(38, 180, 0), defaultFov = 34,
            defaultZoom = 25, minZoomAmount = 5, maxZoomAmount = 55,
        });
        (Scene.sceneType, Scene.isEnterGame) = (E_SceneType.Main, true);
        App.RunFrames(3);
        Told();
    }

    protected CameraController Rig { get; }

    protected static SceneManager Scene => LuaHelper.GetSceneManager()!;

    protected static HeadBuildInfoMgr BuildingViews => HeadBuildInfoMgr.Instance;

    protected static HeadUnitInfoMgr Units => HeadUnitInfoMgr.Instance;

    protected static void Script(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);

    /// <summary>The calls that reached the scripts since the last time.</summary>
    protected static string[] Told() => ((string)LuaHelper.GetLuaManager()!.Lua!.Call("Told")![0]!).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Runs so many seconds, and the server's clock with them.</summary>
    protected static void Pass(int seconds)
    {
        for (int i = 0; i < seconds; i++)
        {
            Script("now = now + 1");
            App.RunFrames(30);
        }
    }

    /// <summary>A point over which a view can hang, on a model.</summary>
    protected static SceneObject Thing(string name, Vector3 place, Transform? parent = null)
    {
        var root = new SceneObject(name, parent);
        var model = new SceneObject("model", root.Transform) { Tag = "BuildUnit", Layer = 9 };
        new SceneObject("HeadPoint", model.Transform).Transform.LocalPosition = new Vector3(0, 4, 0);
        root.Transform.Position = place;
        return root;
    }

    /// <summary>Puts a building into the school, with its view.</summary>
    protected static HeadBuildInfo Build(string uid, int type, BuildState state = BuildState.UpgradeFinish, Action<BuildData>? change = null)
    {
        var build = new BuildData
        {
            uid = uid, name = uid, tempId = 10301, buildCategory = 1, buildTypeId = type, buildState = state, level = 1,
            gridIndex = 40288, rowCount = 3, columCount = 3,
        };
        change?.Invoke(build);
        BuildDataMgr.Instance.AddData(uid, build);
        var root = Thing(uid, GridManager.Instance.GetWorldCenterPosByIndex(build.gridIndex), Buildings.Instance.Group.Transform);
        Buildings.Instance.Objects[uid] = root;
        var unit = root.Add<BuildSnapUnit>();
        unit.Init(build);
        unit.BuildState = state;
        return HeadBuildInfoMgr.Instance.GetOrCreateHeadBuild(root.Transform, build)!;
    }

    protected static T Part<T>(UIComponent view, string name) where T : UIElement => (T)view.Child(name)!;

    /// <summary>Whether an element can be seen, apart from the views' own roots.</summary>
    protected static bool IsSeen(UIElement? element)
    {
        for (; element != null; element = element.Parent)
        {
            if (!element.InternalVisible || element.Alpha == 0)
                return false;
        }
        return true;
    }
}
