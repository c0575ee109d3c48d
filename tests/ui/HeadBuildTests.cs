namespace Tests.Interface;

public class HeadBuildTests : HeadTest
{
    readonly List<string> finished = [];

    public HeadBuildTests() => MsgEvent.AddListener<string>(Event_Name.BuildFinished, finished.Add);

    static string TimeLeft(HeadBuildInfo view) => Part<UIText>(Part<UIProgressBar>(view.mainView, "barBuildTime"), "textTime").Text;

    static int Page(HeadBuildInfo view) => view.mainView.ControllerOf("infoTypeCtrl")!.SelectedIndex;

    static UIComponent? Menu(HeadBuildInfo view) => InternalUtil.GetAssignChildrens(
        view.mainView, part => part.Address == "SchoolLayoutEditor/operaBuild", true).SingleOrDefault() as UIComponent;

    static void Plant(BuildData field, uint from, uint to) =>
        (field.farmseedid, field.farmlastproducetime, field.produceTime) = (2001, from, to);

    [Fact]
    public void A_construction_counts_down_and_ends_once()
    {
        var view = Build("site", 3, BuildState.InBuild, build => build.completeTime = 1010);
        Assert.Equal((1, "00:00:09", 51.0), (Page(view), TimeLeft(view), Part<UIProgressBar>(view.mainView, "barBuildTime").Value));
        Pass(9);
        Assert.Equal("00:00:00", TimeLeft(view));
        Assert.Empty(finished);
        Pass(5);
        Assert.Equal(["site"], finished);
        Assert.Equal(BuildState.BuildFinish, view.HeadBuildState);

        // one that is over already does not start a clock
        view.StartBuildTime(900, 60);
        Pass(3);
        Assert.Equal(2, finished.Count);
    }

    [Fact]
    public void A_countdown_goes_on_where_the_server_is_after_the_view_was_hidden()
    {
        var view = Build("site", 3, BuildState.InBuild, build => build.completeTime = 1050);
        BuildingViews.HideRoot();
        Pass(20);
        Assert.Equal("00:00:49", TimeLeft(view));
        BuildingViews.ShowRoot();
        Assert.Equal("00:00:29", TimeLeft(view));
        Pass(2);
        Assert.Equal("00:00:27", TimeLeft(view));
    }

    [Fact]
    public void A_finished_decoration_gives_its_view_back_except_in_the_editor()
    {
        void MakeDecoration(BuildData build) => (build.buildCategory, build.completeTime) = (2, 1003);
        var view = Build("lamp", 30, BuildState.InBuild, MakeDecoration);
        Pass(5);
        Assert.Equal((false, 1), (BuildingViews.TryGetHeadInfo("lamp", out _), BuildingViews.FreeCount));
        Assert.Equal(["lamp"], finished);

        // the same view serves the next building, and one that is finished from the start never keeps it
        Assert.Same(view, Build("site", 3));
        Assert.Equal("site", Part<UIText>(view.mainView, "textName").Text);
        Assert.Equal((true, 0), (IsSeen(view.mainView), BuildingViews.FreeCount));
        Build("stone", 30, BuildState.UpgradeFinish, MakeDecoration);
        Assert.Equal((false, 1), (BuildingViews.TryGetHeadInfo("stone", out _), BuildingViews.FreeCount));

        QVGlobalData.Instance.isEnableLayoutEditor = true;
        Build("pine", 30, BuildState.UpgradeFinish, MakeDecoration);
        Assert.Equal((true, 0), (BuildingViews.TryGetHeadInfo("pine", out _), BuildingViews.FreeCount));
        MsgEvent.Broadcast(Event_Name.OnExitSchoolLayoutMenu);
        Assert.Equal((false, true, 1), (BuildingViews.TryGetHeadInfo("pine", out _), BuildingViews.TryGetHeadInfo("site", out _), BuildingViews.FreeCount));
    }

    [Fact]
    public void A_view_follows_its_building_within_the_frame_and_goes_with_it()
    {
        var view = Build("hall", 1);
        var building = LuaHelper.GetObjectManager()!.GetBuildingGo("hall")!;
        void ExpectAbove()
        {
            var seen = Camera.Main!.ToScreen(building.Transform.Position + new Vector3(0, 4 + 1.4f + 0.5f, 0));
            Assert.Equal(MathF.Round(seen.X) - 90, view.mainView.X, 1f);
            Assert.Equal(MathF.Round(750 - seen.Y) - 10, view.mainView.Y, 1f);
        }
        ExpectAbove();
        Rig.Position += new Vector3(7, 0, -3);
        App.RunFrames(1);
        ExpectAbove();
        building.Transform.Position += new Vector3(0, 0, 6);
        App.RunFrames(1);
        ExpectAbove();

        // what stands behind the camera must not appear mirrored on the screen
        building.Transform.Position = new Vector3(0, 0, 300);
        App.RunFrames(1);
        Assert.True(view.mainView.X < -1000);
        building.DestroyNow();
        App.RunFrames(1);
        Assert.False(view.mainView.Visible);
    }

    [Theory]
    [InlineData(12, 1, 1, false, 1)]
    [InlineData(11, 1, 0.1f, false, 0.2f)]
    [InlineData(11, 1, 0.4f, false, 0.4f)]
    [InlineData(11, 1, 1, true, 0.5f)]
    [InlineData(44, 1, 1, true, 0.8f)]
    [InlineData(55, 2, 1, false, 2)]
    public void The_size_follows_the_zoom_within_its_bounds(float zoom, float most, float least, bool isUnbounded, float expected)
    {
        var view = Build("hall", 1);
        (view.maxScaleRate, view.minScaleRate, view.isScaleIgnoreCameraZoom) = (most, least, isUnbounded);
        Rig.idealZoomAmount = Rig.CurZoomAmount = zoom;
        App.RunFrames(1);
        Assert.Equal(expected, view.mainView.Scale.X, 0.001f);
    }

    [Fact]
    public void Each_kind_of_building_shows_what_can_be_done_with_it()
    {
        string Button(HeadBuildInfo view) => Part<UIButton>(view.mainView, "btnSeeds") is { Visible: true } button ? button.Icon : "";
        Assert.Equal("ItemIcon/icon_forge", Button(Build("forge", 3)));
        Assert.Equal("", Button(Build("hall", 1)));
        Assert.Equal("ItemIcon/icon_1801", Button(Build("idle field", 11, BuildState.Leisure)));
        Assert.Equal("", Button(Build("growing field", 11, change: build => Plant(build, 990, 1050))));
        Assert.Equal("CommonPack/icon_zjm_lingcao", Button(Build("ripe field", 11, change: build =>
        {
            Plant(build, 900, 960);
            build.storage = 5;
        })));
        Assert.Equal("ItemIcon/icon_2001", Button(Build("new field", 11, change: build => (build.farmseedid, build.produceTime) = (2001, 1050))));
        Assert.Empty(Errors);

        // an arrow takes the button's place until the player has followed it
        BuildingViews.TryGetHeadInfo("forge", out var forge);
        forge!.PlayArrowAnim();
        BuildingViews.UpdateHeadInfo(forge.TempBuildData!);
        Assert.Equal("", Button(forge));
        forge.StopArrowAnim();
        Assert.Equal("ItemIcon/icon_forge", Button(forge));
    }

    [Theory]
    [InlineData(true, false, false, 2)]
    [InlineData(false, false, true, 0)]
    [InlineData(true, true, false, 0)]
    [InlineData(true, true, true, 2)]
    public void The_shrine_shows_its_name_where_the_scripts_allow_it(bool atHome, bool isVisiting, bool onVisits, int page)
    {
        (GameConst.isMainShowFuShenName, GameConst.isPayavisitShowFuShenName, Scene.isInOtherSchoolScene) = (atHome, onVisits, isVisiting);
        Assert.Equal(page, Page(Build("shrine", 15)));
        Assert.Equal(2, Page(Build("forge", 3)));
    }

    [Fact]
    public void A_production_shows_its_product_when_it_is_done()
    {
        var view = Build("field", 11, change: build => Plant(build, 990, 1050));
        BuildingViews.UpdateOtherBar("field", 995, 1005, "", "", 4, 9, true);
        Pass(4);
        Assert.False(Part<UIButton>(view.mainView, "btnSeeds").Visible);
        Pass(1);
        Assert.True(Part<UIButton>(view.mainView, "btnSeeds").Visible);
    }

    [Fact]
    public void The_menu_refuses_an_overlap_reported_before_it_opened_and_goes_with_the_editor()
    {
        var view = Build("lamp", 3);
        Build("hall", 1);
        MsgEvent.Broadcast(Event_Name.BuildInterTrigger, "lamp", true);
        view.EnableEditorMenu("no room");
        view.EnableEditorMenu("");
        App.RunFrames(3);
        var menu = Menu(view)!;
        Assert.Equal((true, "no room", true), (Part<UIButton>(menu, "btnSure").Greyed, Part<UIText>(menu, "textTip").Text, IsSeen(menu.Child("bg"))));
        MsgEvent.Broadcast(Event_Name.BuildInterTrigger, "hall", false);
        Assert.True(Part<UIButton>(menu, "btnSure").Greyed);
        MsgEvent.Broadcast(Event_Name.BuildInterTrigger, "lamp", false);
        Assert.Equal((false, false), (Part<UIButton>(menu, "btnSure").Greyed, IsSeen(menu.Child("bg"))));

        MsgEvent.Broadcast(Event_Name.OnMoveSelectBuild, "lamp");
        Assert.False(IsSeen(menu.Child("btnSure")));
        MsgEvent.Broadcast(Event_Name.OnExitSchoolLayoutMenu);
        Assert.True(menu.IsDisposed);
        view.EnableEditorMenu("");
        Assert.NotSame(menu, Menu(view));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(0, 1, 180, "选择整行")]
    [InlineData(0, 1, 90, "")]
    [InlineData(270, 300, 90, "选择整列")]
    [InlineData(90, 1, 90, "")]
    [InlineData(0, -1, 0, "", 40501)] // the last column of one row and the first of the next are no neighbours
    public void A_run_of_wall_can_be_taken_up_as_one(int angle, int step, int otherAngle, string expected, int cell = 40288)
    {
        void MakeWall(BuildData build, int at, int turned) =>
            (build.tempId, build.buildCategory, build.gridIndex, build.rotationAngle) = (50059, 2, at, turned);
        QVGlobalData.Instance.isEnableLayoutEditor = true;
        var view = Build("piece", 30, change: build => MakeWall(build, cell, angle));
        Build("next", 30, change: build => MakeWall(build, cell + step, otherAngle));
        view.EnableEditorMenu("");
        App.RunFrames(3);
        var button = Part<UIButton>(Menu(view)!, "btnSelectGos");
        Assert.Equal(expected, button.Visible ? button.Title : "");
    }

    [Fact]
    public void One_click_takes_up_the_whole_run_and_its_buttons_turn_and_confirm_it()
    {
        SchoolLayoutEditorPanel.Instance.Show();
        for (int i = 0; i < 3; i++)
            Build($"w{i}", 30, change: build => (build.tempId, build.buildCategory, build.gridIndex) = (50059, 2, 43008 + i));
        var objects = LuaHelper.GetObjectManager()!;
        SchoolLayoutEditorPanel.Instance.SelectBuildModel = objects.GetBuildingGo("w1")!.Transform;
        SchoolLayoutEditorPanel.Instance.ShowEditorMenu();
        App.RunFrames(3);
        void Click(string uid, string button)
        {
            BuildingViews.TryGetHeadInfo(uid, out var view);
            Part<UIButton>(Menu(view!)!, button).FireClick();
            App.RunFrames(5);
        }
        Click("w1", "btnSelectGos");
        string group = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit!.UUID!;
        Assert.StartsWith("build_outdoor_article_033_parent", group);
        Click(group, "btnRotLeft");
        Click(group, "btnSure");
        // the three stand one behind the other now, around the one in the middle
        Assert.Equal([42709, 43009, 43309], Enumerable.Range(0, 3).Select(i => objects.GetBuildDataByUid($"w{i}")!.gridIndex).Order());
        SchoolLayoutEditorPanel.Instance.Hide(true);
        Assert.False(BuildingViews.TryGetHeadInfo(group, out _));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Three_hundred_views_cost_no_memory_in_a_steady_frame()
    {
        for (int i = 0; i < 300; i++)
            Build($"b{i}", 1, change: build => build.gridIndex = 33000 + i % 20 * 5 + i / 20 * 1500);
        App.RunFrames(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 30; i++)
        {
            Rig.idealPos = Rig.Position += new Vector3(0.1f, 0, 0);
            App.RunFrames(1);
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 30 * 200);
    }
}
