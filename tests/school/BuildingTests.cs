namespace Tests.School;

/// <summary>What a player does to the school, in the whole game, until the server knows of it.</summary>
public sealed class BuildingTests : IDisposable
{
    readonly PlayedSchool school = new();

    public BuildingTests() => school.Enter();

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    static BuildData Record(string uid) => PlayedSchool.Building(uid).BuildData!;

    [Fact]
    public void A_house_that_fits_is_built_at_once()
    {
        school.Agree();
        school.Order("福神");
        school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData("b14"));
        var house = PlayedSchool.Building("b14");
        Assert.Equal((44194, BuildState.InBuild), (house.GridIndex, house.BuildData!.buildState));
        school.Game.RunUntil(() => house.Transform.Child(0).Find("fx_BuildingPoint")!.ChildCount == 1);
        Assert.False(Util.IsLayoutEditorOpening());
        school.Pass(11);
        school.Agree();
        Assert.Equal((11501u, BuildState.UpgradeFinish), (house.TempId, house.BuildData.buildState));
        Assert.Equal(0, house.Transform.Child(0).Find("fx_BuildingPoint")!.ChildCount);
        school.Agree();
    }

    [Fact]
    public void A_house_that_was_under_construction_at_the_login_gets_its_portal_too()
    {
        Assert.Equal(BuildState.InBuild, Record("b5").buildState);
        school.Game.RunUntil(() => HasPortal("b2"));
        Assert.False(HasPortal("b5"));
        school.Pass(61);
        Assert.True(HasPortal("b5"));

        static bool HasPortal(string uid) => GameUtil.FindChild(PlayedSchool.Building(uid).Object, "fx_ChuanSong", true)?.Object.Active == true;
    }

    [Fact]
    public void A_building_is_moved_turned_and_confirmed_but_not_where_another_stands()
    {
        school.TakeUp("b2");
        var forge = PlayedSchool.Building("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel("b1"));
        Assert.True(forge.IsIntersecting);
        school.ClickMenu("btnSure");
        Assert.Contains("放不下", PlayedGame.TextOf(PlayedGame.UI("Tip/Main")!));
        Assert.True(forge.IsEnableEditor);

        school.ClickMenu("btnCancel");
        Assert.Equal(40576, forge.GetGridIndexByCurPos());
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.ClickMenu("btnRotLeft");
        school.ClickMenu("btnSure");
        Assert.Equal("b2 10301 40576 0", school.Served()[5]);
        // whoever found no way before looks for one again
        var lost = PlayedSchool.Objects.GetPlayerGos().Values.First().Get<PlayerUnitCtrl>()!;
        for (int i = 0; i < 4; i++)
            lost.OnFindAITargetPathError(true);
        school.Click("BuildingMain/Editor", "bar/btnSave");
        Assert.Equal((0, false), (lost.searchPathFaliureCnt, lost.IsCallPending("RandomWayWardDialog")));
        school.Agree();
        Assert.Equal((42376, 90), (forge.GridIndex, forge.RotationAngle));
        Assert.Null(PlayedGame.UI("BuildingMain/Editor"));
    }

    /// <summary>Whoever talks is shown over all buildings.</summary>
    [Fact]
    public void A_disciple_who_wants_something_does_not_take_the_clicks_of_the_menu()
    {
        PlayerUnitCtrl? disciple = null;
        school.Game.RunUntil(() => (disciple = PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault("c3")?.Get<PlayerUnitCtrl>())?.IsShown == true);
        disciple!.StopExcuteAI();
        school.TakeUp("b2");
        CameraController.Instance!.SetCameraMaxZoom(true); // wishes are seen from near
        school.Settle();
        disciple.Transform.Position = PlayedSchool.Building("b2").Transform.Position;
        var view = HeadUnitInfoMgr.Instance.GetHeadInfo("c3")!;
        view.ShowNeedTip(true, "ItemIcon/icon_forge", 1);
        view.UpdateSpecDialog("...", 60, false, true);
        var (cancel, need) = (PlayedSchool.MenuButton("btnCancel"), view.mainView.Child("btnCoatardNeed")!);
        for (int i = 0; i < 60; i++)
        {
            var way = cancel.ToRoot(cancel.Size / 2) - need.ToRoot(need.Size / 2);
            disciple.Transform.Position += (PlayedSchool.Eye.Transform.Right * way.X - PlayedSchool.Eye.Transform.Up * way.Y) * 0.02f;
            App.RunFrames(1);
        }
        Assert.Equal((true, "HeadTalkList"), (need.InternalVisible, view.mainView.Parent!.Name));
        Assert.InRange(Vector2.Distance(cancel.ToRoot(cancel.Size / 2), need.ToRoot(need.Size / 2)), 0, 10);
        school.ClickMenu("btnCancel");
        Assert.False(PlayedSchool.Building("b2").IsEnableEditor);
    }

    [Fact]
    public void A_new_field_is_announced_as_built()
    {
        school.Order("灵田");
        school.Pass(11);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Rise") != null);
        Assert.Contains("灵田建成了", PlayedGame.TextOf(PlayedGame.UI("Tip/Rise")!));
    }

    [Fact]
    public void Whoever_holds_a_building_until_it_is_taken_up_drags_it_on_at_once()
    {
        var (from, to, forge) = (PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376), PlayedSchool.Building("b2"));
        school.MoveTo(from);
        school.Press();
        school.Game.RunUntil(() => forge.IsEnableEditor, 60);
        for (int i = 1; i <= 8; i++)
            school.MoveTo(Vector2.Lerp(from, to, i / 8f));
        school.Release();
        Assert.Equal(42376, forge.GetGridIndexByCurPos());
        school.ClickMenu("btnSure");
    }

    [Fact]
    public void A_building_may_not_stand_on_the_slope_but_again_beside_it()
    {
        school.TakeUp("b2");
        var forge = PlayedSchool.Building("b2");
        forge.IsDrag = true;
        foreach (var (z, isFree) in new[] { (58, false), (44, true) })
        {
            forge.UpdatePosition(new Vector3(20, 0, z));
            App.RunFrames(3);
            Assert.Equal(isFree, forge.IsCanPlace());
        }
    }

    [Fact]
    public void What_was_moved_and_not_saved_goes_back()
    {
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.ClickMenu("btnSure");
        school.TakeUp("b9");
        school.ClickMenu("btnDeleteDecorate");
        Assert.Null(PlayedSchool.Objects.GetBuildingGo("b9"));
        GiveUp();
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("b9") != null);
        Assert.Equal(40576, PlayedSchool.Building("b2").GetGridIndexByCurPos());
        school.Agree();
    }

    /// <summary>The editor asks first, and takes the second half of a double click for no answer.</summary>
    void GiveUp()
    {
        for (int i = 0; i < 2; i++)
            school.Click("BuildingMain/Editor", "bar/btnLeave");
        Assert.Contains("还没有保存", PlayedGame.TextOf(PlayedGame.UI("Tip/Main")!));
        school.Pass(1);
        school.Click("BuildingMain/Editor", "bar/btnLeave");
        Assert.Null(PlayedGame.UI("BuildingMain/Editor"));
    }

    [Theory]
    [InlineData("b2", false)]
    [InlineData("b11", true)]
    public void Escape_lets_go_of_a_building_at_once_but_asks_when_it_was_dragged(string uid, bool isRow)
    {
        school.LookAt(uid);
        foreach (bool isDragged in new[] { false, true })
        {
            school.TakeUp(uid);
            if (isRow)
                school.ClickMenu("btnSelectGos");
            school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.BuildData?.buildTypeId == BuildData.WallGroup == isRow);
            App.RunFrames(2);
            var held = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit!;
            var from = PlayedSchool.Pixel(held.Transform.Position + Vector3.UnitY);
            if (isDragged)
                school.Drag(from, from + new Vector2(30, 120));
            int cell = held.GetGridIndexByCurPos();
            Script("Panels.CloseLast()");
            Assert.Equal(isDragged, PlayedGame.UI("BuildingMain/Editor") != null);
            if (!isDragged)
                continue;
            Assert.Contains("还没有保存", PlayedGame.TextOf(PlayedGame.UI("Tip/Main")!));
            Assert.Equal((held, cell), (SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit, held.GetGridIndexByCurPos()));
            school.Pass(1);
            Script("Panels.CloseLast()");
            Assert.Null(PlayedGame.UI("BuildingMain/Editor"));
        }
        school.Agree();
    }

    [Fact]
    public void What_the_player_holds_stays_there_when_he_opens_the_box()
    {
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.Click("BuildingMain/Editor", "bar/btnBox");
        Assert.Equal(42376, PlayedSchool.Building("b2").GetGridIndexByCurPos());
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Agree();
        Assert.Equal(42376, PlayedSchool.Building("b2").GridIndex);
    }

    [Fact]
    public void A_lantern_goes_into_the_box_and_comes_out()
    {
        school.TakeUp("b9");
        school.Click("BuildingMain/Editor", "bar/btnStore");
        Assert.Null(PlayedSchool.Objects.GetBuildingGo("b9"));
        school.Agree();
        Assert.Equal(-10000, BuildDataMgr.Instance.GetBuildDataDict()["b9"].gridIndex);

        school.Click("BuildingMain/Editor", "bar/btnBox");
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("BuildingMain/Editor")!).Child("box")!).Child("list")!).At(0));
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        string uid = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit!.UUID!;
        school.Settle();
        school.Drag(PlayedSchool.Pixel(uid), PlayedSchool.Pixel(42100));
        school.ClickMenu("btnSure");
        school.Agree();
        Assert.Equal(42100, PlayedSchool.Building(uid).GridIndex);
        Assert.Equal(1, BuildDataMgr.Instance.GetStorageBoxCount());
    }

    [Fact]
    public void An_upgrade_changes_the_shape_of_the_hall()
    {
        var before = PlayedSchool.Building("b1");
        var resident = PlayedSchool.Objects.GetBuildingNpcGoDict().Values.First(person => person.Transform.IsBelow(before.Transform));
        Script("Network.Send('Upgrade', { uid = 'b1' })");
        school.Game.RunUntil(() => before.BuildData!.buildState == BuildState.InUpgrade);
        school.Pass(31);
        school.Game.RunUntil(() => !before.IsAlive());
        var after = PlayedSchool.Building("b1");
        Assert.Equal(("build_hall_02(Clone)", 2), (after.Name, after.Level));
        Assert.True(resident.Transform.IsBelow(after.Transform));
        Assert.True(HeadBuildInfoMgr.Instance.TryGetHeadInfo("b1", out var view) && view.m_HeadInfoTrans!.IsBelow(after.Transform));
        school.Agree();
    }

    [Fact]
    public void A_wall_grows_piece_by_piece_and_is_moved_as_a_row()
    {
        school.Order("围墙");
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        school.Settle();
        school.Drag(PlayedSchool.Pixel("tempBuildUnit"), PlayedSchool.Pixel(43020));
        school.ClickMenu("btnSure");
        for (int piece = 14; piece <= 15; piece++)
        {
            school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData("b" + piece));
            school.Pass(4);
            school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == "tempBuildUnit");
            school.Settle();
            if (piece == 14)
                school.ClickMenu("btnSure");
        }
        school.ClickMenu("btnCancel");
        school.Agree();
        Assert.Equal(["b14 50059 43020 0", "b15 50059 43019 0"], PlayedSchool.Known().Where(line => line.Contains(" 50059 430") && line[1] == '1' && line[2] > '3'));

        if (PlayedGame.UI("BuildingMain/Main") != null)
            school.Click("BuildingMain/Main", "window/btnClose");
        school.TakeUp("b14");
        school.ClickMenu("btnSelectGos");
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.BuildData?.buildTypeId == BuildData.WallGroup);
        var group = SchoolLayoutEditorPanel.Instance.SelectBuildModel!;
        Assert.True(PlayedSchool.Building("b15").Transform.IsBelow(group));
        school.Drag(PlayedSchool.Pixel(group.Position + Vector3.UnitY), PlayedSchool.Pixel(42420));
        school.ClickMenu("btnSure");
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Agree();
        Assert.Equal(["b14 50059 42420 0", "b15 50059 42419 0"], PlayedSchool.Known().Where(line => line.Contains(" 50059 424")));
    }

    [Fact]
    public void A_wall_that_is_finished_during_a_story_opens_no_editor_there()
    {
        PlayedSchool.Objects.AddTempBuildUnit(50058);
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == "tempBuildUnit");
        school.Settle();
        school.Drag(PlayedSchool.Pixel("tempBuildUnit"), PlayedSchool.Pixel(42388));
        school.ClickMenu("btnSure");
        school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData("b14"));
        school.Click("BuildingMain/Editor", "bar/btnLeave");
        school.Watch("来客");
        school.Pass(5);
        Assert.NotNull(PlayedGame.UI("Showcase/Story"));
        Assert.Null(PlayedGame.UI("BuildingMain/Editor"));
    }

    [Fact]
    public void Models_that_come_too_late_leave_no_trace()
    {
        var objects = PlayedSchool.Objects;
        int before = Buildings.Instance.Group.Transform.ChildCount;
        objects.AddTempBuildUnit(50000);
        objects.AddTempBuildUnit(50058);
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        App.RunFrames(10);
        Assert.Equal((50058u, before + 1), (PlayedSchool.Building("tempBuildUnit").TempId, Buildings.Instance.Group.Transform.ChildCount));

        // nobody can take the same lantern out twice, and it stays in the box when the player leaves before it has come
        school.Click("BuildingMain/Editor", "bar/btnBox");
        objects.PlaceStorageBoxBuild(50001);
        objects.PlaceStorageBoxBuild(50001);
        Script("LuaHelper.GetObjectManager():ExitSchoolLayoutEditor() SchoolLayoutEditorCtrl.Close()");
        App.RunFrames(10);
        Assert.Equal(before, Buildings.Instance.Group.Transform.ChildCount);
        Assert.True(BuildDataMgr.Instance.GetBuildDataDict()["b13"] is { isStorage: true, gridIndex: -9999 });
        school.Agree();
    }

    [Fact]
    public void After_a_lost_connection_the_school_is_what_the_server_knows()
    {
        int before = Buildings.Instance.Group.Transform.ChildCount;
        school.Order("福神");
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null, 900);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 900);
        school.Agree();
        App.RunFrames(30);
        int expected = before + PlayedSchool.Known().Length - 13;
        Assert.Equal(expected, Buildings.Instance.Group.Transform.ChildCount);
        Assert.Null(PlayedGame.UI("BuildingMain/Editor"));
    }

    [Fact]
    public void A_hall_that_changes_its_shape_in_the_players_hand_stays_there()
    {
        Script("Network.Send('Upgrade', { uid = 'b1' })");
        school.Game.RunUntil(() => PlayedSchool.Building("b1").BuildData!.buildState == BuildState.InUpgrade);
        school.TakeUp("b1");
        school.Pass(31);
        school.Game.RunUntil(() => PlayedSchool.Building("b1").Name.StartsWith("build_hall_02", StringComparison.Ordinal));
        App.RunFrames(2);
        Assert.Same(PlayedSchool.Building("b1"), SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit);
        school.ClickMenu("btnSure");
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Agree();
    }

    [Fact]
    public void In_the_editor_a_drag_beside_the_building_moves_the_view_and_takes_up_nothing()
    {
        school.TakeUp("b2");
        school.ClickMenu("btnCancel");
        var eye = PlayedSchool.Eye.Transform.Position;
        school.Drag(PlayedSchool.Pixel("b1"), PlayedSchool.Pixel("b1") + new Vector2(200, 40));
        school.Settle();
        Assert.True(Vector3.Distance(eye, PlayedSchool.Eye.Transform.Position) > 2);
        Assert.Null(SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit);

        // a building that is taken up moves, and the view holds still
        school.TakeUp("b1");
        eye = PlayedSchool.Eye.Transform.Position;
        school.Drag(PlayedSchool.Pixel("b1"), PlayedSchool.Pixel("b1") + new Vector2(200, 40));
        school.Settle();
        Assert.InRange(Vector3.Distance(eye, PlayedSchool.Eye.Transform.Position), 0, 0.05f);
        Assert.NotEqual(40288, PlayedSchool.Building("b1").GetGridIndexByCurPos());
    }

    [Fact]
    public void A_field_is_planted_ripens_and_is_reaped()
    {
        school.LookAt("b7");
        var field = PlayedSchool.Building("b7").BuildData!;
        school.Tap("b7");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
        school.Click("BuildingMain/Oper", "window/btnDo");
        school.Game.RunUntil(() => field.farmseedid == 2001);
        school.Pass(58);
        Script("ServerTime.Set(ServerTime.GetTime() - 2)"); // this machine's clock is slow
        school.Pass(3);
        school.Game.RunUntil(() => field.storage > 0);
        Assert.True(HeadBuildInfoMgr.Instance.TryGetHeadInfo("b7", out var view) && view.mainView.Child("btnSeeds")!.Visible);
        school.Tap("b7");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
        Assert.Contains("已经成熟", PlayedGame.TextOf(PlayedGame.UI("BuildingMain/Oper")!));
        school.Click("BuildingMain/Oper", "window/btnDo");
        school.Game.RunUntil(() => field is { storage: 0, farmseedid: 0 });
    }

    static void Script(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);
}
