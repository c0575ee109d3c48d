namespace Tests.Interface;

public class HeadUnitTests : HeadTest
{
    static HeadUnitInfo Unit(string uid, UnitData? unit = null)
    {
        var element = (UIComponent)Packages.Create("CommonPack", "HeadUnitInfo")!;
        var view = element.Display!.Object.Add<HeadUnitInfo>();
        view.InitView(Thing(uid, Vector3.Zero).Transform, element);
        unit ??= new PlayerData { name = uid, level = 25 };
        unit.uid = uid;
        Units.AddHeadInfo(unit, view);
        return view;
    }

    static string Seen(HeadUnitInfo view, string text) =>
        view.mainView.Child(text) is UIText element && IsSeen(element) ? element.Text : "";

    static string? Bubble(HeadUnitInfo view) =>
        Part<UIComponent>(view.mainView, "headDialog") is var bubble && IsSeen(bubble) ? Part<UIText>(bubble, "rText").Text : null;

    static string Numbers(HeadUnitInfo view, string bar) =>
        Part<UIProgressBar>(view.mainView, bar) is { Visible: true } shown ? Part<UIText>(shown, "txtCur").Text : "";

    [Theory]
    [InlineData(E_UnitType.Player, E_SceneType.Main, "isMainShowUnitName", "[color=#6AD3F8]n[/color]")]
    [InlineData(E_UnitType.Player, E_SceneType.Transcript, "isBattleShowUnitName", "[color=#6AD3F8]n[/color]")]
    [InlineData(E_UnitType.Monster, E_SceneType.Main, "isBattleShowEnemyName", "[color=#ffea5f]n[/color]")]
    [InlineData(E_UnitType.Robot, E_SceneType.Main, "", "n")]
    [InlineData(E_UnitType.Robot, E_SceneType.Arena, "isBattleShowEnemyName", "n")]
    [InlineData(E_UnitType.OutPlayer, E_SceneType.Main, "isMainShowOutDiscipleName", "n")]
    [InlineData(E_UnitType.Doorman, E_SceneType.Main, "isMainShowDoormanName", "[color=#ffffff]n[/color]")]
    [InlineData(E_UnitType.Ghost, E_SceneType.Main, "", "n")]
    public void Each_kind_shows_its_name_where_its_switch_allows(E_UnitType type, E_SceneType scene, string allowedBy, string expected)
    {
        Scene.sceneType = scene;
        var view = Unit("u", new UnitData { name = "n", unitType = type });
        Assert.Equal(allowedBy == "" ? expected : "", Seen(view, "rTextName"));
        if (allowedBy == "")
            return;
        typeof(GameConst).GetField(allowedBy)!.SetValue(null, true);
        view.InitInfo("u", "n", type, 1);
        Assert.Equal(expected, Seen(view, "rTextName"));
    }

    [Fact]
    public void People_of_the_scene_and_second_names_have_a_look_of_their_own()
    {
        GameConst.isMainShowUnitName = true;
        var disciple = Unit("u", new PlayerData { name = "lin", secondName = "sword" });
        Assert.Equal("[color=#6AD3F8][color=#FF6600]sword[/color]\nlin[/color]", Seen(disciple, "rTextName"));
        var steward = Unit("s", new NpcData { name = "xuan", tempId = 119, unitType = E_UnitType.Npc });
        Assert.Equal(("", "xuan", true), (Seen(steward, "rTextName"), Seen(steward, "txtNpcName"), IsSeen(steward.mainView.Child("imgNameDi"))));
        var tip = Part<UIButton>(steward.mainView, "btnNpcTip");
        Assert.Equal((true, "CommonPack/icon_common_lingshi"), (IsSeen(tip), tip.Icon));
        Told();
        tip.FireClick();
        Assert.Equal(["Game.OnClickSceneNpcIcon 119"], Told());

        // somebody who has not come yet stays without a view
        var late = new SceneObject("late").Add<NpcCombatCtrl>();
        late.unitData.isOpen = false;
        LuaHelper.GetSpawnerManager()!.NpcCtrlsDict["l"] = late;
        var view = Unit("l", new NpcData { name = "late", unitType = E_UnitType.Npc });
        view.Hide();
        Units.ShowAllHeadInfo();
        Assert.Equal((false, true), (view.IsActive(), steward.IsActive()));
        Units.ShowSpecAllHeadInfo(E_UnitType.Npc);
        Assert.True(steward.IsActive());
    }

    [Fact]
    public void Hit_points_are_written_as_asked_and_sink_smoothly()
    {
        var view = Unit("u");
        view.InitBloodInfo(750, 1000, true);
        view.InitSpecEnemyBloodInfo(750, 1000, false);
        Assert.Equal(("75.00%", "750/1000"), (Numbers(view, "bloodbar"), Numbers(view, "bloodbarSpecEnemy")));
        view.UpdateBloodInfo(0, 0, false);
        Assert.Equal("0.00%", Numbers(view, "bloodbar"));

        view.HideSpecEnemyBloodBar();
        view.InitEnemyBloodInfo(1000, 1000, false);
        view.UpdateEnemyBloodInfo(400, 1000, true);
        Assert.Equal("1000/1000", Numbers(view, "bloodbarEnemy"));
        App.RunFrames(1);
        Assert.Equal("980/1000", Numbers(view, "bloodbarEnemy"));
        App.RunFrames(300);
        Assert.Equal("400/1000", Numbers(view, "bloodbarEnemy"));
        view.UpdateEnemyBloodInfo(900, 1000, true);
        App.RunFrames(300);
        Assert.Equal("900/1000", Numbers(view, "bloodbarEnemy"));
    }

    [Fact]
    public void Healing_shows_how_far_it_is()
    {
        var view = Unit("u");
        view.StartUpdateHealing(1, 9000, 2000);
        Assert.Equal(("疗伤中", "7000/9000"), (Seen(view, "rTextOtherName"), Numbers(view, "bloodbar")));
        Pass(2);
        Assert.Equal("7004/9000", Numbers(view, "bloodbar"));
        Units.HideRoot();
        Pass(10);
        Units.ShowRoot();
        Assert.Equal("7024/9000", Numbers(view, "bloodbar"));
        view.StopUpdateHeadling();
        Pass(2);
        Assert.Equal(("", ""), (Seen(view, "rTextOtherName"), Numbers(view, "bloodbar")));
    }

    [Fact]
    public void Only_so_many_talk_at_once_and_each_gives_its_place_back()
    {
        var (a, b) = (Unit("a"), Unit("b"));
        bool MayTalk()
        {
            b.UpdateSpecDialog("me", 1, true, true);
            bool isTalking = Bubble(b) != null;
            b.StopDialog();
            return isTalking;
        }
        a.UpdateSpecDialog("for a moment", -1, true, true);
        Assert.False(MayTalk());
        App.RunFrames(2);
        a.UpdateDialog(203, 1, true, true);
        Assert.False(MayTalk());
        Pass(2);
        Assert.Equal("hello", Bubble(a));
        Pass(5);
        Assert.Null(Bubble(a));
        Assert.False(MayTalk()); // one more line is planned
        Pass(4);
        Assert.Equal("hello", Bubble(a));
        Pass(5);
        Assert.True(MayTalk());

        // whatever ends a talk early, the others may speak again
        foreach (var end in new Action[]
        {
            a.StopDialog, a.Hide, () => Units.HideRoot(), () => a.UpdateDialog(0, 0, false, true), () => Script("tables.ServerParameter[203] = nil"),
        })
        {
            a.Show();
            a.UpdateDialog(203, 0, true, true);
            end();
            Units.ShowRoot();
            Pass(7);
            Assert.True(MayTalk());
        }
    }

    [Fact]
    public void A_bubble_that_was_hidden_with_all_others_does_not_stay_for_ever()
    {
        var view = Unit("u");
        view.UpdateSpecDialog("hello <face_01>", 3, true, true);
        Assert.Equal("hello <img src='ItemFace/face_01'width='25' height='25'>", Bubble(view));
        Units.HideRoot();
        Pass(5);
        Units.ShowRoot();
        Assert.NotNull(Bubble(view));
        Pass(5);
        Assert.Null(Bubble(view));
        Assert.True(Units.IsCanTalk());
    }

    [Theory]
    [InlineData(204, "对话索引随机值有误。9   dialogId:204")]
    [InlineData(205, "ServerParameter 205")]
    public void A_text_that_does_not_exist_is_reported_and_frees_the_place(int dialog, string error)
    {
        var view = Unit("u");
        view.UpdateDialog(dialog, 0, true, true);
        Pass(3);
        Assert.Contains(error, Assert.Single(Errors));
        Assert.Equal((null, true), (Bubble(view), Units.IsCanTalk()));
    }

    [Fact]
    public void A_bubble_is_as_large_as_its_text_and_its_tail_stays()
    {
        var view = Unit("u");
        var bubble = view.mainView.Child("headDialog")!;
        float foot = bubble.Y + bubble.Height;
        view.UpdateSpecDialog("yes", -1, false, true);
        var small = bubble.Size;
        view.UpdateSpecDialog(string.Concat(Enumerable.Repeat("many words ", 12)), 9, false, true);
        Assert.True(bubble.Width > small.X + 100 && bubble.Height > small.Y + 40);
        Assert.Equal(foot, bubble.Y + bubble.Height, 0.01f);
    }

    [Fact]
    public void Whoever_talks_leaves_the_button_over_his_head_free()
    {
        var view = Unit("s", new NpcData { name = "xuan", tempId = 119, unitType = E_UnitType.Npc });
        view.UpdateSpecDialog("hello", -1, false, true);
        App.RunFrames(2);
        var bubble = Part<UIComponent>(view.mainView, "headDialog");
        Assert.InRange(bubble.Y + bubble.Height, -200, Part<UIButton>(view.mainView, "btnNpcTip").Y);
    }

    [Fact]
    public void The_need_button_shows_near_the_ground()
    {
        var view = Unit("u");
        view.ShowNeedTip(true, "CommonPack/icon_common_lingshi", 2);
        App.RunFrames(1);
        Assert.False(view.IsNeedActive());
        Rig.idealZoomAmount = Rig.CurZoomAmount = 35;
        App.RunFrames(1);
        Assert.True(view.IsNeedActive());
        Told();
        Part<UIButton>(view.mainView, "btnCoatardNeed").FireClick();
        Assert.Equal(["Game.OnClickCoatardNeedIcon u 1 2"], Told());
        view.ShowNeedTip(false, "", 0);
        Assert.False(view.IsNeedActive());
    }

    [Fact]
    public void Views_circulate_and_go_with_the_session()
    {
        var view = Unit("u", new NpcData { name = "caiyao", tempId = 127, unitType = E_UnitType.Npc });
        MsgEvent.Broadcast(Event_Name.OnGameLogRefresh, "built");
        App.RunFrames(10);
        var log = Part<UILabel>(view.mainView, "ComRecordLog");
        Assert.Equal((true, "built"), (IsSeen(log), log.Title));
        view.UpdateSpecDialog("a fine morning", 1, false, true);
        Assert.True(log.Y + log.Height <= view.mainView.Child("headDialog")!.Y);
        Units.RemoveSpecAllHeadInfo(E_UnitType.Npc);
        Assert.Equal((1, "", false, false), (Units.FreeCount, view.uid, view.IsActive(), MsgEvent.HasListener(Event_Name.OnGameLogRefresh)));
        Assert.Same(view, Units.GetHeadInfo("next"));
        Assert.Equal((0, true), (Units.FreeCount, view.IsActive()));
        Assert.Null(Units.GetHeadInfo("third"));
        Assert.False(Units.ContainsKey("third"));

        var story = new UIComponent();
        Units.AddTempHeadView(story);
        Units.RemoveAllTempHeadView();
        Assert.True(story.IsDisposed);
        Units.ClearAllData();
        Assert.True(view.mainView.IsDisposed);
        Assert.False(MsgEvent.HasListener(Event_Name.OnChangeHeadBounchTipState));
        Units.ShowAllHeadInfo();
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_view_stands_over_the_head_and_hides_with_the_model_until_it_is_shown_again()
    {
        var view = Unit("u");
        var model = World.Find("u")!;
        App.RunFrames(1);
        Assert.Equal(667 - 81, view.mainView.X, 0.5f);
        model.Transform.Position = new Vector3(3, 0, 0);
        App.RunFrames(1);
        Assert.True(view.mainView.X < 667 - 81 - 20); // the camera looks from the other side
        model.SetActive(false);
        App.RunFrames(1);
        Assert.False(view.IsActive());
        model.SetActive(true);
        App.RunFrames(1);
        Assert.False(view.IsActive());
        view.Show();
        App.RunFrames(1);
        Assert.True(view.IsActive());
    }

    [Fact]
    public void Names_do_not_lie_over_each_other_and_talk_covers_the_signs_of_buildings()
    {
        var (first, second, far) = (Walker("a"), Walker("b"), Walker("c"));
        World.Find("b")!.Transform.Position = new Vector3(0.5f, 0, 0.2f);
        World.Find("c")!.Transform.Position = new Vector3(15, 0, 0);
        App.RunFrames(30);
        float height = Part<UIText>(first.mainView, "rTextName").TextSize.Y;
        Assert.InRange(MathF.Abs(first.mainView.Y - second.mainView.Y), height * 0.8f, height * 1.5f);
        Assert.Equal(first.mainView.Y, far.mainView.Y, 2f);
        World.Find("b")!.Transform.Position = new Vector3(-15, 0, 0);
        App.RunFrames(30);
        Assert.Equal(first.mainView.Y, second.mainView.Y, 2f);

        Assert.True(PlaceOf(first) < PlaceOf(BuildingViews.mainView!));
        first.UpdateSpecDialog("hello", 1, false, true);
        Assert.True(PlaceOf(first) > PlaceOf(BuildingViews.mainView!));
        App.RunFrames(40);
        Assert.True(PlaceOf(first) < PlaceOf(BuildingViews.mainView!));

        static HeadUnitInfo Walker(string uid) => Unit(uid, new UnitData { name = "name", unitType = E_UnitType.Robot });
    }

    static int PlaceOf(HeadUnitInfo view) => PlaceOf(view.mainView.Parent!);

    static int PlaceOf(UIComponent layer) => Enumerable.Range(0, Stage.Current.Root.Count).First(i => Stage.Current.Root.At(i) == layer);
}
