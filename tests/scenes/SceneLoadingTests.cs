using Engine.Headless;

namespace Tests.Resources;

/// <summary>Scenes change while the scripts of the game listen.</summary>
public class SceneLoadingTests : ResourceTest
{
    const string Scripts = """
        calls = {}
        local function listen(module, ...)
            _G[module] = {}
            for _, name in ipairs({...}) do
                _G[module][name] = function(...)
                    local line = name
                    for _, value in ipairs({...}) do line = line .. " " .. value end
                    calls[#calls + 1] = line
                end
            end
        end
        listen("Game", "OnClearPrevSceneData", "OnStartLoadScene", "OnPreLoadModel", "OnLoadSceneEnd", "ReqSchoolQieCuoEnd", "ReqUpdateBuildingMove")
        listen("CutSceneCtrl", "Show", "OnDisable")
        local function scene(name, kind)
            return { szResourceName = name, nSceneType = kind, szMusic = {}, iDefaultFov = 34, iDefaultZoom = 25, iMaxZoomAmount = 55,
                szPosition = { x = 0, y = 60, z = 77 }, szRotation = { x = 38, y = 180, z = 0 } }
        end
        local scenes = { [101] = scene("m101", 1), [102] = scene("m102", 3), [103] = scene("m103", 3), [201] = scene("m201", 2), [202] = scene("m202", 2) }
        DataTableManager = { GetData = function(id, name) return name == "SceneTemplate" and scenes[id] or nil end }
        """;

    readonly LuaHost lua;
    readonly List<string> events = [];

    public SceneLoadingTests()
    {
        ContentTypes.Add(typeof(AppFacade).Assembly);
        LuaHelper.GetLuaManager()!.InitLuaEnv();
        lua = LuaHelper.GetLuaManager()!.Lua!;
        lua.Run(Scripts);
        foreach (string name in new[] { "m101", "m102" })
        {
            Pack("Scenes/" + name, [], (name + ".scene", $"object {name} tag=SceneResRoot\nobject camera tag=MainCamera\n  component Camera"));
            string grid = name.Replace("m", "mg");
            Pack("BuildABs/Config/GridData/" + grid, [], (grid + ".data", "data GridDataAgent\n  spacing 2,2,2\n  renderTo 300,0,340\n  position -175,0.1,-277"));
            Pack("BuildABs/Config/AStarPath/" + name.Replace("m", "ap"), [], (name.Replace("m", "ap") + ".bytes", new PathMap(Vector2.Zero, 1, 1, [name == "m101" ? 1 : 2]).ToBytes()));
        }
        foreach (string name in new[] { "m201", "m202" })
            Pack("Scenes/" + name, [], (name + ".scene", $"object {name} tag=SceneResRoot"));
        Start();
        MsgEvent.AddListener<int, int>(Event_Name.ClearPrevSceneData, (from, to) => events.Add($"clear {from} {to}"));
        MsgEvent.AddListener<int>(Event_Name.StartPreLoadModel, id => events.Add($"preload {id}"));
        MsgEvent.AddListener<bool, string>(Event_Name.LoadSceneEnd, (_, name) => events.Add($"end {name}"));
    }

    static SceneManager Manager => AppFacade.Instance.GetManager<SceneManager>("SceneManager")!;

    static string Scene => Scenes.Active.Name;

    [Fact]
    public void A_scene_comes_with_bar_camera_and_paths_and_everybody_is_told_in_order()
    {
        var (bar, text) = (new UIProgressBar(), new UIText());
        Clock.Scale = 0;
        Manager.LoadScene(101, Function("function() calls[#calls + 1] = 'done' end"), true);
        Manager.SetProgressInfo(bar, text);
        Assert.Equal((101, E_SceneType.Main, true, 1f), (Manager.sceneID, Manager.sceneType, Manager.isCutScene, Clock.Scale));

        var seen = new List<double>();
        Assert.True(App.RunUntil(() =>
        {
            seen.Add(bar.Value);
            return !Manager.IsLoadingScene && bar.Value == 100;
        }, 200));
        Assert.Equal(seen.Order(), seen);
        Assert.Equal("100", text.Text);
        Assert.Equal(("m101", new Vector3(0, 60, 77)), (Scene, CameraController.Instance!.Position));
        Assert.Equal(40288, GridManager.Instance.GetGridIndexByPos(new Vector3(-0.5f, 0, -8.5f), ModelPointAnchor.RightTop));
        Assert.True(AStarPathManager.Instance.astarPath!.HasGraph);
        Assert.Equal(["clear 0 101", "preload 101", "end m101"], events);

        Assert.True(Manager.isCutScene);
        App.RunFrames(20);
        Assert.False(Manager.isCutScene);
        Assert.Equal(["Show", "OnClearPrevSceneData 0 101", "OnStartLoadScene 101", "OnPreLoadModel 0 101", "OnLoadSceneEnd 0 101", "done", "OnDisable"], Calls());
    }

    [Fact]
    public void The_player_zooms_in_a_scene_that_stands_and_not_on_the_way_to_another()
    {
        Manager.LoadScene(101);
        Assert.True(App.RunUntil(() => events.Contains("end m101"), 200));
        var rig = CameraController.Instance!;
        (rig.cameraData.zoomSpeed, rig.cameraData.zoomSensitivity, rig.cameraData.smoothSpeed) = (5, 2, 8);
        Wheel();
        Assert.True(App.RunUntil(() => rig.CurZoomAmount == 30, 90));
        Manager.LoadScene(102);
        Wheel();
        App.RunFrames(3);
        Assert.Equal(30, rig.CurZoomAmount);

        static void Wheel() =>
            ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(WindowEventKind.Wheel, new Vector2(600, 400), 1));
    }

    [Fact]
    public void Of_loads_that_overlap_the_newest_follows_the_running_one()
    {
        Manager.LoadScene(101, null, false);
        App.RunFrames(3);
        Manager.LoadScene(101, Function("function() calls[#calls + 1] = 'replaced' end"), false);
        Manager.LoadScene(102, Function("function() calls[#calls + 1] = 'newest' end"), false);
        Assert.True(App.RunUntil(() => Scene == "m102" && !Manager.isCutScene, 400));
        Assert.Equal(["end m101", "end m102"], events.Where(line => line.StartsWith("end")));
        Assert.Contains("newest", Calls());
        Assert.DoesNotContain("replaced", Calls());
        Assert.Single(Calls(), call => call.StartsWith("OnDisable"));
    }

    [Fact]
    public void What_cannot_be_loaded_changes_nothing_or_ends_at_once()
    {
        Manager.LoadScene(999);
        Assert.Equal((0, false), (Manager.sceneID, Manager.isCutScene));
        Assert.Contains("999", Assert.Single(Errors));

        Manager.LoadScene(103); // in the table, without a bundle
        Assert.True(App.RunUntil(() => !Manager.isCutScene, 30));
        Assert.False(Manager.IsLoadingScene);
        Assert.Equal("OnDisable", Calls()[^1]);

        Manager.LoadScene(101);
        Assert.True(App.RunUntil(() => Scene == "m101", 200));
    }

    [Fact]
    public void A_logout_ends_a_load_before_its_scene_can_take_the_place_of_the_login()
    {
        Scenes.Add(new SceneAsset { Name = "Login" }, builtIn: true);
        Manager.LoadScene(101);
        App.RunFrames(4);
        Util.ReturnBackLogin();
        App.RunFrames(150);
        Assert.Equal(("Login", false, false, 0), (Scene, Manager.isCutScene, Manager.IsLoadingScene, Manager.prevSceneID));
        Assert.DoesNotContain("end m101", events);
        Assert.Equal("OnDisable", Calls()[^1]);
        Manager.LoadScene(101);
        Assert.True(App.RunUntil(() => Scene == "m101", 200));
    }

    [Fact]
    public void Inside_a_building_the_school_is_hidden_and_comes_back()
    {
        Manager.LoadScene(101);
        Assert.True(App.RunUntil(() => events.Contains("end m101") && !Manager.isCutScene, 200));
        var school = World.FindTag("SceneResRoot")!;
        var buildings = Buildings.Instance.Group;
        events.Clear();

        Enter(201, "m201");
        Assert.Equal((E_SceneType.Indoor, false, false), (Manager.sceneType, school.Active, buildings.Active));
        Assert.Equal(["clear 101 201", "end m201", "preload 201"], events);
        Assert.Equal(ClearMode.Colour, Camera.Main!.Clear);
        Assert.Contains("OnLoadSceneEnd 201 201", Calls());

        Enter(202, "m202");
        Assert.Null(World.Find("m201"));
        Enter(201, "m201");
        Assert.Null(World.Find("m202"));

        Enter(101, "m101");
        Assert.True(school.Active && buildings.Active && Camera.Main.Clear == ClearMode.Sky);
        Assert.Equal(["m101"], Scenes.Open.Select(scene => scene.Name));

        Enter(201, "m201");
        Manager.LoadScene(101); // not by the door
        Assert.True(App.RunUntil(() => World.FindTag("SceneResRoot")?.Name == "m101" && !Manager.isCutScene, 200));
        Assert.True(buildings.Active);
        Assert.Empty(Errors);

        void Enter(int id, string root)
        {
            lua.Run("arrived = nil");
            Manager.LoadIndoorScene(id, Function("function() arrived = true end"));
            Assert.True(App.RunUntil(() => lua.Run("return arrived")![0] is true, 60));
            Assert.True(World.Find(root)!.Active && !Manager.IsLoadingScene);
        }
    }

    [Fact]
    public void A_door_without_a_scene_stays_shut_and_a_late_scene_does_not_follow_into_another()
    {
        Manager.LoadScene(101);
        App.RunFrames(150);
        events.Clear();
        Manager.LoadIndoorScene(999);
        Assert.Equal((101, false, 0), (Manager.sceneID, Manager.IsLoadingScene, events.Count));

        Manager.LoadIndoorScene(201);
        Manager.LoadScene(102);
        Assert.True(App.RunUntil(() => events.Contains("end m102"), 200));
        App.RunFrames(10);
        Assert.Equal(["m102"], Scenes.Open.Select(scene => scene.Name));
        Assert.DoesNotContain("end m201", events);
    }

    [Fact]
    public void A_room_asked_for_on_the_way_to_a_scene_comes_after_it()
    {
        Manager.LoadScene(102);
        App.RunFrames(3);
        Manager.LoadIndoorScene(201);
        Assert.True(App.RunUntil(() => events.Contains("preload 201"), 300));
        Assert.Equal(["clear 0 102", "preload 102", "end m102", "clear 102 201", "end m201", "preload 201"], events);
        Assert.Equal((201, true, false), (Manager.sceneID, World.Find("m201")!.Active, World.Find("m102")?.Active ?? false));
    }

    [Fact]
    public void A_room_entered_before_the_one_before_has_come_still_hides_the_school()
    {
        Manager.LoadScene(101);
        App.RunFrames(150);
        var school = World.FindTag("SceneResRoot")!;
        Manager.LoadIndoorScene(201);
        Manager.LoadIndoorScene(202);
        Assert.True(App.RunUntil(() => events.Contains("preload 202"), 100));
        App.RunFrames(10);
        Assert.Equal((202, false, true), (Manager.sceneID, school.Active, World.Find("m202")!.Active));
        Assert.DoesNotContain("end m201", events);
        Assert.Null(World.Find("m201"));
    }

    [Fact]
    public void A_switch_that_the_scripts_overtake_at_its_end_does_nothing_more()
    {
        Manager.LoadScene(101);
        App.RunFrames(150);
        lua.Run("""
            local heard = Game.OnLoadSceneEnd
            Game.OnLoadSceneEnd = function(from, to)
                heard(from, to)
                if to == 201 then LuaHelper.GetSceneManager():LoadScene(102, function() calls[#calls + 1] = 'fight' end, true) end
            end
            """);
        Manager.LoadIndoorScene(201, Function("function() calls[#calls + 1] = 'room' end"));
        Assert.True(App.RunUntil(() => events.Contains("end m102"), 300));
        App.RunFrames(30);
        Assert.Equal((102, 201), (Manager.sceneID, Manager.prevSceneID));
        Assert.DoesNotContain("preload 201", events);
        Assert.DoesNotContain("room", Calls());
        Assert.Single(Calls(), call => call == "fight");
    }

    [Fact]
    public void Paths_that_come_when_the_player_has_gone_on_are_not_those_of_the_next_scene()
    {
        Manager.LoadScene(102);
        Assert.True(App.RunUntil(() => AStarPathManager.Instance.IsReqLoadData, 200));
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, 102, 101); // home at once
        App.RunFrames(10);
        Assert.Equal((false, false, false), (AStarPathManager.Instance.IsInitPath, AStarPathManager.Instance.IsReqLoadData,
            AStarPathManager.Instance.astarPath!.HasGraph));
    }

    [Fact]
    public void A_scene_that_cannot_be_loaded_leads_home()
    {
        Manager.LoadScene(101);
        App.RunFrames(150);
        Manager.LoadScene(103);
        Assert.True(App.RunUntil(() => events.Count(line => line == "end m101") == 2, 300));
        Assert.Equal((101, "m101"), (Manager.sceneID, Scene));
    }

    [Fact]
    public void Two_logouts_during_slow_loads_end_at_the_login()
    {
        Scenes.Add(new SceneAsset { Name = "Login" }, builtIn: true);
        foreach (int scene in new[] { 101, 102 })
        {
            Manager.LoadScene(scene);
            Util.ReturnBackLogin();
        }
        App.RunFrames(150);
        Assert.Equal(("Login", 0), (Scene, events.Count(line => line.StartsWith("end"))));
    }

    [Fact]
    public void Requests_reach_the_scripts_and_the_scene_root_goes_out_of_sight()
    {
        Manager.ReqSchoolQieCuoEnd(7, SCHOOLBATTLE_END_TYPE.SBET_ESCAPE);
        Manager.ReqUpdateBuildingMove(3001, 57, -10000, 90);
        Assert.Equal(["ReqSchoolQieCuoEnd 2 7", "ReqUpdateBuildingMove 3001 57 -10000 90"], Calls());

        Manager.LoadScene(101);
        App.RunFrames(150);
        Manager.SetSceneRootActive(false);
        var root = World.FindTag("SceneResRoot")!;
        Assert.Equal((new Vector3(-2000, 0, -2000), true), (root.Transform.Position, root.Active));
        Manager.SetSceneRootActive(true);
        Assert.Equal(Vector3.Zero, root.Transform.Position);
        Assert.False(Manager.IsCreateroleScene());
    }

    LuaFunction Function(string code) => (LuaFunction)lua.Run("return " + code)![0]!;

    string[] Calls() => [.. ((string)lua.Run("return table.concat(calls, '\\n')")![0]!).Split('\n')];
}
