using Tests.School;

namespace Tests;

/// <summary>Stories as the game plays them. Whatever happens to one, the school is as before.</summary>
public sealed class StoryTests : IDisposable
{
    readonly PlayedSchool school = new();
    readonly string before;

    public StoryTests()
    {
        school.Enter();
        school.Pass(3);
        before = Look();
    }

    static SceneManager Scenes => LuaHelper.GetSceneManager()!;

    public void Dispose()
    {
        Assert.Empty(school.Game.Errors);
        school.Dispose();
    }

    [Fact]
    public void One_leads_into_the_next_and_then_the_school_is_back()
    {
        Play(9);
        Assert.True(Scenes.isInStory);
        school.Game.RunUntil(() => Camera.Main!.Name == "camera");
        Assert.Equal(BlinkEffect.State.FadingOut, Camera.Main!.Object.Get<BlinkEffect>()?.state); // the player opens his eyes
        Assert.Null(PlayedGame.UI("MainPanel/Main"));
        school.Game.RunUntil(() =>
        {
            bool isThere = Scenes.StoryGroup!.Transform.Find("story_04") != null;
            Assert.NotEqual(isThere, Buildings.Instance.Group.Active); // the school is never seen without houses
            return isThere;
        }, 500);
        var actor = Util.FindStoryGoByName(4, "actor")!;
        school.Game.RunUntil(() => actor.Object.Get<Animator>()!.IsInState("MotionMachine.walk"));
        Assert.NotNull(Util.FindStoryGoHeadPoint(4, "actor"));
        school.Game.RunUntil(() => !Scenes.isInStory, 500);
        Same();
    }

    [Fact]
    public void It_pauses_switches_and_can_be_left()
    {
        Play(2);
        App.RunFrames(30);
        Scenes.PauseNewbieStory(2);
        for (int i = 0; i < 60; i++)
        {
            school.MoveTo(new Vector2(40 + i % 10 * 130, 120 + i / 10 * 80));
            school.Press();
            school.Release();
            App.RunFrames(1);
            Assert.Null(PlayedGame.UI("BuildingMain/Oper")); // the school can be seen, and is left alone
        }
        string said = Line();
        App.RunFrames(400);
        Assert.Equal((true, said), (Scenes.isInStory, Line()));
        Scenes.ContinueNewbieStory(2);
        Scenes.SwitchStoryDirector(2, 12);
        App.RunFrames(30);
        Assert.Equal("从高处看，一切都很小。", Line());
        school.Click("Showcase/Story", "btnEnd");
        Assert.False(Scenes.isInStory);
        Same();
    }

    [Theory]
    [InlineData("scene")]
    [InlineData("room on its way")]
    [InlineData("second start")]
    [InlineData("missing")]
    [InlineData("ended while it loads")]
    [InlineData("another before it")]
    public void A_story_that_never_ends_by_itself_leaves_nothing_behind(string reason)
    {
        Play(reason == "missing" ? 77 : 4);
        switch (reason)
        {
            case "scene" or "room on its way":
                App.RunFrames(reason == "scene" ? 60 : 0);
                Scenes.LoadScene(GameConst.MainSceneID);
                break;
            case "second start":
                App.RunFrames(60);
                Play(4);
                App.RunFrames(30);
                Scenes.EndNewbieStory(4);
                break;
            case "ended while it loads":
                Scenes.EndNewbieStory(4);
                break;
            case "another before it":
                App.RunFrames(60);
                Play(2);
                Scenes.LoadIndoorScene(203);
                school.Game.RunUntil(() => !Scenes.IsLoadingScene);
                Scenes.LoadIndoorScene(GameConst.MainSceneID);
                break;
        }
        school.Game.RunUntil(() => !Scenes.isInStory && !Scenes.IsLoadingScene && PlayedGame.UI("Loading/Main") == null, 900);
        App.RunFrames(60);
        school.Game.Errors.RemoveAll(text => text.Contains("77"));
        Same();
    }

    [Theory]
    [InlineData(GameConst.MainSceneID, false)]
    [InlineData(203, true)]
    public void Begun_on_the_way_to_a_scene_it_plays_there(int scene, bool isRoom)
    {
        if (isRoom)
            Scenes.LoadIndoorScene(scene);
        else
            Scenes.LoadScene(scene);
        Scenes.StartNewbieStory(2, true);
        school.Game.RunUntil(() => !Scenes.IsLoadingScene && Camera.Main?.Name == "camera");
        school.Game.RunUntil(() => !Scenes.isInStory);
        Assert.Equal((scene, "Main Camera", !isRoom), (Scenes.sceneID, Camera.Main!.Name, Buildings.Instance.Group.Active));
    }

    /// <summary>Some show the school's name over its gate, and only they.</summary>
    [Fact]
    public void A_logout_forgets_which_one_was_played()
    {
        Play(2);
        LuaHelper.GetLuaManager()!.Lua!.Run("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        Scenes.SetDaMenMingZi(false, false);
        Scenes.SwitchStoryDirector(2, 12);
        Assert.Equal((true, false), (Scenes.isInStory, SolidSchoolNamePanel.instance!.mainView!.Visible));
    }

    /// <summary>Its model comes while the school is hidden. What he has only chosen is given up, and can be chosen again.</summary>
    [Fact]
    public void What_is_built_during_a_story_stands_afterwards()
    {
        const int forge = 10300, cell = 45092;
        int buildings = PlayedSchool.Objects.GetBuildingGoDict().Count;
        PlayedSchool.Objects.AddTempBuildUnit(forge);
        Play(4);
        LuaHelper.GetLuaManager()!.Lua!.Run($"Game.ReqConstructBuilding({forge}, {cell}, 0)");
        school.Pass(4);
        Assert.False(Buildings.Instance.Group.Active || SchoolLayoutEditorPanel.Instance.IsActive());
        Scenes.EndNewbieStory(4);
        school.Pass(6);
        Assert.Equal(buildings + 1, PlayedSchool.Objects.GetBuildingGoDict().Count);
        var thing = PlayedSchool.Objects.GetBuildingGoDict().Values.Single(thing => thing.Get<BuildSnapUnit>()!.GridIndex == cell);
        Assert.InRange(thing.Transform.Position.Y, -1, 1);
        PlayedSchool.Objects.AddTempBuildUnit(forge);
        Assert.True(App.RunUntil(() => PlayedSchool.Objects.GetBuildingGoDict().Count == buildings + 2, 200));
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void Candidates_walk_to_the_gate_and_are_gone_afterwards()
    {
        int people = World.All<MoveToTargetPos>().Count;
        LuaHelper.GetLuaManager()!.Lua!.Run("""
            local hasArrived = false
            function Game.HaveArrived() return hasArrived end
            local scenes = LuaHelper.GetSceneManager()
            scenes:TriggerRecruPlayerStory('2001,2002', '2001', '', function() hasArrived, scenes.isInRecruitStory = true, false end, 1, 2)
            """);
        school.Game.RunUntil(() => World.All<MoveToTargetPos>().Count == people + 3);
        var first = World.All<MoveToTargetPos>()[^1].Transform;
        var start = first.Position;
        App.RunFrames(120);
        Assert.InRange(Vector3.Distance(start, first.Position), 4, 12);
        school.Game.RunUntil(() => Util.CallMethod("Game.HaveArrived")?[0] is true, 300);
        App.RunFrames(3);
        Assert.Equal((people, false), (World.All<MoveToTargetPos>().Count, Scenes.isInRecruitStory));
        Same();
    }

    [Fact]
    public void Rooms_have_their_keeper_and_a_way_back()
    {
        foreach (var (building, keeper, id) in new[] { ("b2", 109u, 203), ("b3", 106u, 207) })
        {
            school.LookInto(building);
            school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Away") != null && !Scenes.IsLoadingScene);
            Assert.Equal((id, E_SceneType.Indoor, false), (Scenes.sceneID, Scenes.sceneType, Buildings.Instance.Group.Active));
            school.Game.RunUntil(() => LuaHelper.GetSpawnerManager()!.NpcCtrlsDict.Values.Any(npc => npc.unitData.tempId == keeper));
            school.Click("MainPanel/Away", "btnBack");
            school.Game.RunUntil(() => Scenes.sceneID == GameConst.MainSceneID && !Scenes.IsLoadingScene && PlayedGame.UI("MainPanel/Main") != null);
            school.Game.RunUntil(() => World.AllTagged(GameConst.NpcTag).Count > 0);
            Same();
        }
    }

    void Play(int id)
    {
        LuaHelper.GetLuaManager()!.Lua!.Run($"NewbieStoryCtrl.Play({id})");
        if (id != 77)
            App.RunFrames(2);
    }

    string Line() => ((UIText)((UIComponent)PlayedGame.UI("Showcase/Story")!).Child("txtLine")!).Text;

    void Same()
    {
        App.RunFrames(10);
        Assert.Equal(before, Look());
    }

    /// <summary>Camera, light, interface and people.</summary>
    static string Look()
    {
        var groups = new[] { Buildings.Instance.Group, PlayedSchool.Objects.GetPlayerGoGroup() };
        return string.Join('\n',
            $"camera {Camera.Main?.Name} {PlayedSchool.Eye.IsOn} {PlayedSchool.Eye.Clear} {Vector3.Round(PlayedSchool.Eye.Transform.Position)}",
            $"groups {string.Join(' ', groups.Select(group => group.Active))}, heads {HeadUnitInfoMgr.Instance.mainView?.Visible} {HeadBuildInfoMgr.Instance.mainView?.Visible}",
            $"panel {PlayedGame.UI("MainPanel/Main")?.Visible}, story {PlayedGame.UI("Showcase/Story") != null}, daylight {World.All<Daylight>().Count}",
            $"npcs {World.AllTagged(GameConst.NpcTag).Count > 0}, trees {Engine.Trees.AreStopped}");
    }
}
