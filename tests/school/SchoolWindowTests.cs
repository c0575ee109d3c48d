namespace Tests.School;

/// <summary>A school day with a real mouse in a real window, with pictures of it for people who look after the tests.</summary>
public class SchoolWindowTests
{
    [Fact]
    public void A_player_looks_around_and_builds()
    {
        using var school = new PlayedSchool(isOnScreen: true);
        school.Enter();
        PlayedSchool.SavePicture("school-1-entered");
        var rig = CameraController.Instance!;

        var before = rig.Position;
        school.Drag(new Vector2(900, 560), new Vector2(500, 460));
        school.Game.RunUntil(() => Vector3.Distance(rig.Position, before) > 10);
        float zoom = rig.CurZoomAmount;
        school.Turn(clicks: 5);
        school.Game.RunUntil(() => rig.CurZoomAmount > zoom + 5);
        school.Settle();
        PlayedSchool.SavePicture("school-2-near");
        school.Turn(clicks: -5);
        school.Drag(new Vector2(500, 460), new Vector2(900, 560));
        school.Settle();

        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel("b1"));
        school.ClickMenu("btnSure");
        App.RunFrames(8);
        PlayedSchool.SavePicture("school-3-no-room");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.ClickMenu("btnRotLeft");
        App.RunFrames(8);
        PlayedSchool.SavePicture("school-4-turned");
        school.ClickMenu("btnSure");

        school.LookAt("b9");
        school.TakeUp("b9");
        school.Drag(PlayedSchool.Pixel("b9"), PlayedSchool.Pixel("b9") + new Vector2(200, 100));
        school.ClickMenu("btnCancel");
        school.TakeUp("b9");
        school.Click("BuildingMain/Editor", "bar/btnStore");
        school.Click("BuildingMain/Editor", "bar/btnBox");
        App.RunFrames(8);
        PlayedSchool.SavePicture("school-5-box");
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("BuildingMain/Editor")!).Child("box")!).Child("list")!).At(0));
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        school.Settle();
        string lantern = SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit!.UUID!;
        school.Drag(PlayedSchool.Pixel(lantern), PlayedSchool.Pixel(lantern) + new Vector2(150, 60));
        school.ClickMenu("btnSure");
        school.Click("BuildingMain/Editor", "bar/btnSave");

        school.Order("福神");
        school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData("b14"));
        App.RunFrames(15);
        PlayedSchool.SavePicture("school-6-site");
        school.Pass(11);
        school.Game.RunUntil(() => PlayedSchool.Building("b14").Level == 1);

        school.Order("围墙");
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        school.Settle();
        school.Drag(PlayedSchool.Pixel("tempBuildUnit"), PlayedSchool.Pixel(45694)); // in front of the new house
        for (int piece = 15; piece <= 17; piece++)
        {
            // a new piece stands so close to the last one that it first has to find out whether it may
            school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.IsIntersecting == false);
            school.ClickMenu("btnSure");
            school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData("b" + piece));
            school.Pass(4);
            school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == "tempBuildUnit");
            school.Settle();
        }
        PlayedSchool.SavePicture("school-7-wall");
        school.ClickMenu("btnCancel");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Main") != null);
        school.Click("BuildingMain/Main", "window/btnClose");
        school.Click("BuildingMain/Editor", "bar/btnLeave");
        school.Settle();

        school.LookAt("b1");
        school.Tap("b1");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
        App.RunFrames(8);
        PlayedSchool.SavePicture("school-8-upgrade");
        school.Click("BuildingMain/Oper", "window/btnDo");
        school.Game.RunUntil(() => PlayedSchool.Building("b1").BuildData!.buildState == BuildState.InUpgrade);
        school.Pass(31);
        school.Game.RunUntil(() => PlayedSchool.Building("b1").Name.StartsWith("build_hall_02"));
        school.Settle();
        PlayedSchool.SavePicture("school-9-hall");
        school.Agree();
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_player_finds_a_present_and_takes_over_a_layout()
    {
        using var school = new PlayedSchool(isOnScreen: true);
        school.Enter();
        school.Visit("云栖");
        school.Game.RunUntil(() => Box() != null);
        school.Settle();
        App.RunFrames(10);
        PlayedSchool.SavePicture("visit-1-box");
        school.Click(Box()!);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Present") != null);
        App.RunFrames(8);
        PlayedSchool.SavePicture("visit-2-present");
        school.Click("Tip/Present", "window/btnClose");
        school.Click("MainPanel/Away", "btnBack");

        school.TryLayout();
        school.Click("BuildingMain/Layout", "btnOther");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_6") != null);
        App.RunFrames(30);
        PlayedSchool.SavePicture("layout-1-shown");
        school.LookAt("b2");
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        App.RunFrames(8);
        PlayedSchool.SavePicture("layout-2-changed");
        school.ClickMenu("btnSure");
        school.Click("BuildingMain/Editor", "bar/btnSave");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null);
        App.RunFrames(8);
        PlayedSchool.SavePicture("layout-3-taken");
        school.Agree();
        Assert.Empty(school.Game.Errors);

        static UIElement? Box() => InternalUtil.GetAssignChildrens(Stage.Current.Root,
            element => element.Name == "btnOpenBox" && element.InternalVisible, false).SingleOrDefault();
    }
}
