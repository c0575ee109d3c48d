namespace Tests.Interface;

/// <summary>What a tap or a long press on a building brings about.</summary>
public class HeadRoutingTests : HeadTest
{
    const string Editor = "CtrlManager.OpenStaticPanel UI/BuildingMain/SchoolLayoutEditorCtrl";

    static BuildSnapUnit UnitOf(string uid) => LuaHelper.GetObjectManager()!.GetBuildingGo(uid)!.Get<BuildSnapUnit>()!;

    static string[] Tap(string uid, bool isInEditor = false)
    {
        Told();
        MsgEvent.Broadcast(Event_Name.SelectBuild, uid, isInEditor);
        // views ask about their buttons on the way
        return [.. Told().Where(call => !call.StartsWith("BiologyDialogCtrl", StringComparison.Ordinal))];
    }

    [Theory]
    [InlineData(3, BuildState.UpgradeFinish, "Game.OnClickBuildModel 1 3 CommonPack/BuildInfo")]
    [InlineData(3, BuildState.InBuild, "Game.OnClickInBuilingModel")]
    [InlineData(3, BuildState.Prepare, "")]
    [InlineData(11, BuildState.Leisure, "BuildingOperCtrlForLingTianCtrl.Open CommonPack/BuildInfo")]
    [InlineData(-1, BuildState.UpgradeFinish, "Game.ShowAreaOpenTip 10301")]
    public void A_tap_opens_what_the_building_is_for(int type, BuildState state, string expected)
    {
        var view = Build("b", type, state, build => build.completeTime = state == BuildState.InBuild ? 1050u : 0);
        var arrow = view.mainView.Child("imgArrow")!;
        view.PlayArrowAnim();
        string told = string.Join('\n', Tap("b"));
        Assert.Equal(expected + (expected.EndsWith("BuildInfo", StringComparison.Ordinal) ? " " + view.mainView.Id : ""), told);
        Assert.Equal(state is BuildState.InBuild or BuildState.Prepare, arrow.Visible);
    }

    [Fact]
    public void Taps_are_ignored_while_they_mean_something_else()
    {
        Build("b", 3);
        Scene.isEnterGame = false;
        Assert.Empty(Tap("b"));
        Scene.isEnterGame = true;
        QVGlobalData.Instance.isEnableLayoutTemplateEditor = true;
        Assert.Empty(Tap("b"));
        QVGlobalData.Instance.isEnableLayoutTemplateEditor = false;
        GridManager.Instance.GetMapGrid!.IsDebugGridIndex = true;
        Assert.Empty(Tap("b"));
        GridManager.Instance.GetMapGrid!.IsDebugGridIndex = false;
        Assert.Empty(Tap("b", isInEditor: true));
        Assert.Single(Tap("b"));
    }

    [Fact]
    public void In_the_editor_a_tap_takes_up_one_building_at_a_time()
    {
        foreach (string uid in new[] { "b", "c" })
            Build(uid, 3);
        Build("area", BuildData.LockedArea);
        SchoolLayoutEditorPanel.Instance.Show();
        Tap("area");
        Assert.Null(SchoolLayoutEditorPanel.Instance.SelectBuildModel);
        Tap("b");
        Tap("c");
        Assert.Equal("b", SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID);
        Assert.True(UnitOf("b").IsEnableEditor);

        // the round buttons make room for the editor, and come back after it
        BuildingViews.TryGetHeadInfo("c", out var other);
        Assert.False(IsSeen(other!.mainView.Child("btnSeeds")));
        SchoolLayoutEditorPanel.Instance.Hide(true);
        Assert.True(IsSeen(other.mainView.Child("btnSeeds")));
    }

    [Fact]
    public void A_long_press_opens_the_editor_only_for_what_may_be_moved()
    {
        Build("b", 3);
        Build("site", 3, BuildState.InBuild, build => build.completeTime = 1050);
        string[] Press(string uid)
        {
            Told();
            UnitOf(uid).IsEnableEditor = true;
            MsgEvent.Broadcast(Event_Name.OnLongPressBuild, UnitOf(uid));
            return Told();
        }
        Assert.Empty(Press("site"));
        Assert.False(UnitOf("site").IsEnableEditor);
        Script("answers['FunctionManager.IsOpenBuild'] = function() return false end");
        Assert.Empty(Press("b"));
        Script("answers['FunctionManager.IsOpenBuild'] = function() return true end");
        Assert.Equal([Editor], Press("b"));
        Assert.Equal(("b", true), (QVGlobalData.Instance.editorBuildingUuid, UnitOf("b").IsEnableEditor));
    }

    [Fact]
    public void The_round_buttons_call_the_scripts_except_while_the_layout_is_edited()
    {
        string[] Click(HeadBuildInfo view, string name)
        {
            Told();
            Part<UIButton>(view.mainView, name).FireClick();
            return Told();
        }
        var forge = Build("forge", 3);
        Assert.Equal(["BuildingManager.OpenBuildingMainPanelByType 3 0 0"], Click(forge, "btnSeeds"));
        QVGlobalData.Instance.isEnableLayoutEditor = true;
        Assert.Empty(Click(forge, "btnSeeds"));
        QVGlobalData.Instance.isEnableLayoutEditor = false;

        var field = Build("field", 11, change: build => (build.isPayavisit, build.cansteal) = (true, true));
        Assert.True(IsSeen(field.mainView.Child("btnPilfer")));
        Assert.Equal(["Game.OnLingTianPilferOper"], Click(field, "btnPilfer"));
        Assert.True(IsSeen(field.mainView.Child("btnPilfer")));
        Script("answers['Game.OnLingTianPilferOper'] = function() return true end");
        Click(field, "btnPilfer");
        Assert.False(IsSeen(field.mainView.Child("btnPilfer")));
    }

    [Fact]
    public void A_logout_leaves_no_view_and_no_listener()
    {
        Build("b", 3);
        BuildingViews.ClearAllData();
        Assert.False(MsgEvent.HasListener(Event_Name.SelectBuild));
        Assert.False(MsgEvent.HasListener(Event_Name.OnChangeHeadBounchTipState));
        Assert.False(MsgEvent.HasListener(Event_Name.OnExitSchoolLayoutMenu));
        BuildingViews.Init();
        Assert.Null(BuildingViews.GetHeadInfo("b"));
        Assert.Equal(0, BuildingViews.mainView!.Count);
    }
}
