namespace Tests.Interface;

public class HeadUnitTests : HeadTest
{
    public HeadUnitTests() => GameConst.isMainShowUnitName = true;

    static HeadUnitInfo Add(string uid, E_UnitType type = E_UnitType.Player, int level = 1, uint tempId = 1, Transform? model = null)
    {
        var component = (UIComponent)UIPackage.Create("CommonPack", "HeadUnitInfo")!;
        var view = component.Display!.Object.Add<HeadUnitInfo>();
        view.InitView(model ?? Thing(uid, Vector3.Zero).Transform, component);
        Units.AddHeadInfo(type == E_UnitType.Player
            ? new PlayerData { uid = uid, name = "小虎", level = level, tempId = tempId, secondName = "剑圣" }
            : new UnitData { uid = uid, name = "小虎", level = level, tempId = tempId, unitType = type }, view);
        return view;
    }

    static string Text(HeadUnitInfo view, string child) => ((UIText)view.mainView.Child(child)!).Text;

    static UIComponent Bubble(HeadUnitInfo view) => (UIComponent)view.mainView.Child("headDialog")!;

    [Theory]
    [InlineData(E_UnitType.Player, "[color=#6AD3F8][color=#FF6600]剑圣[/color]\n小虎[/color]", "", true)]
    [InlineData(E_UnitType.Monster, "[color=#ffea5f]小虎[/color]", "", false)]
    [InlineData(E_UnitType.Doorman, "[color=#ffffff]小虎[/color]", "", false)]
    [InlineData(E_UnitType.Ghost, "小虎", "", true)]
    [InlineData(E_UnitType.Npc, "", "小虎", false)]
    public void The_name_goes_by_the_kind_of_unit(E_UnitType type, string name, string npcName, bool isShown)
    {
        var view = Add("a", type);
        Assert.Equal((name, npcName, isShown), (Text(view, "rTextName"), Text(view, "txtNpcName"), view.mainView.Child("rTextName")!.Visible));
    }

    [Fact]
    public void The_view_stands_over_the_head_and_hides_with_it()
    {
        var model = Thing("a", Vector3.Zero).Transform;
        var view = Add("a", model: model);
        App.RunFrames(1);
        float before = view.mainView.X;
        Assert.Equal(667 - 81, before, 0.5f);
        model.Position = new Vector3(3, 0, 0);
        App.RunFrames(1);
        Assert.True(view.mainView.X < before - 20); // the camera looks from the other side

        Rig.CurZoomAmount = 12;
        App.RunFrames(1);
        Assert.Equal(1, view.mainView.Scale.X);
        view.isScaleIgnoreCameraZoom = true;
        App.RunFrames(1);
        Assert.Equal(0.5f, view.mainView.Scale.X);
        model.Object.SetActive(false);
        App.RunFrames(1);
        Assert.False(view.IsActive());
    }

    [Fact]
    public void Bars_are_set_at_once_or_run_to_their_value()
    {
        var view = Add("a");
        var bar = (UIProgressBar)view.mainView.Child("bloodbar")!;
        view.InitBloodInfo(750, 1000, true);
        Assert.Equal("75.00%", ((UIText)bar.Child("txtCur")!).Text);
        view.InitBloodInfo(0, 0, true);
        Assert.Equal("0.00%", ((UIText)bar.Child("txtCur")!).Text);
        view.InitEnemyBloodInfo(750, 1000, false);
        Assert.Equal("750/1000", ((UIText)((UIComponent)view.mainView.Child("bloodbarEnemy")!).Child("txtCur")!).Text);
        view.HideEnemyBloodBar();

        view.UpdateBloodInfo(1000, 1000, false);
        view.UpdateBloodInfo(500, 1000, true);
        Assert.Equal(1000, bar.Value);
        App.RunFrames(15);
        Assert.InRange(bar.Value, 600, 900);
    }

    [Fact]
    public void A_healing_shows_its_time_as_hit_points()
    {
        var view = Add("a", level: 25);
        var bar = (UIProgressBar)view.mainView.Child("bloodbar")!;
        view.StartUpdateHealing(1, 9000, 2000);
        Assert.Equal((7000, "疗伤中"), (bar.Value, Text(view, "rTextOtherName")));
        Pass(2);
        Assert.Equal(7004, bar.Value, 0.01);
        view.StopUpdateHeadling();
        Assert.Equal((false, ""), (bar.Visible, Text(view, "rTextOtherName")));
    }

    [Fact]
    public void Only_one_speaks_at_a_time_and_nobody_keeps_the_word_for_good()
    {
        var (first, second) = (Add("a"), Add("b"));
        first.UpdateDialog(203, 0, isLimitCnt: true, isAllScene: false);
        second.UpdateDialog(203, 0, isLimitCnt: true, isAllScene: false);
        Pass(3);
        Assert.Equal((true, false), (Bubble(first).Visible, Bubble(second).Visible));
        Assert.Equal("hello", ((UIText)Bubble(first).Child("rText")!).Text);
        Pass(4);
        Assert.Equal((false, (short)0), (Bubble(first).Visible, Units.talkCnt));

        // a line that is stopped before it was said, or that has no text, frees the place too
        first.UpdateDialog(203, 0, true, false);
        first.StopDialog();
        Assert.True(Units.IsCanTalk());
        first.UpdateDialog(204, 0, true, false);
        Pass(3);
        Assert.True(Units.IsCanTalk());
        Assert.Contains("对话索引随机值有误", Assert.Single(Errors));
        second.UpdateSpecDialog("好", -1, true, false);
        App.RunFrames(3);
        Assert.Equal((false, (short)0), (Bubble(second).Visible, Units.talkCnt));
    }

    [Fact]
    public void Views_serve_one_unit_after_another()
    {
        Assert.Null(Units.GetHeadInfo("a"));
        var view = Add("a");
        Units.RemoveHeadInfo("a");
        Assert.Equal((1, false, ""), (Units.FreeCount, view.IsActive(), view.uid));
        Assert.Same(view, Units.GetHeadInfo("b"));
        Assert.Equal((0, true, true), (Units.FreeCount, view.IsActive(), Units.ContainsKey("b")));

        Add("npc", E_UnitType.Npc);
        Units.ShowSpecAllHeadInfo(E_UnitType.Npc);
        Assert.False(view.IsActive());
        Units.ClearAllData();
        Units.ShowAllHeadInfo();
        Assert.Equal((null, false, true), (Units.mainView, Units.ContainsKey("b"), view.IsDestroyed));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_need_is_seen_from_near_and_told_when_clicked()
    {
        var view = Add("a");
        var button = (UIButton)view.mainView.Child("btnCoatardNeed")!;
        view.ShowNeedTip(true, "CommonPack/icon_zjm_lingcao", 2);
        Rig.CurZoomAmount = 34;
        App.RunFrames(1);
        Assert.False(view.IsNeedActive());
        Rig.CurZoomAmount = 35;
        App.RunFrames(1);
        Assert.True(view.IsNeedActive());
        Told();
        button.FireClick();
        Assert.Equal("Game.OnClickCoatardNeedIcon a 1 2", Assert.Single(Told()));
    }
}
