namespace Tests.School;

/// <summary>The player tries another layout, changes it, and keeps it or not.</summary>
public sealed class TriedLayoutTests : IDisposable
{
    const string Bar = "BuildingMain/Layout", Editor = "BuildingMain/Editor";

    readonly PlayedSchool school = new();
    readonly string[] before;

    public TriedLayoutTests()
    {
        school.Enter();
        school.Game.RunUntil(() => PlayedSchool.Objects.GetPlayerGos().GetValueOrDefault("c8")?.Get<PlayerUnitCtrl>()?.IsInitModel == true, 3000);
        school.Pass(6);
        before = SchoolState.Look();
    }

    public void Dispose()
    {
        Assert.Empty(school.Game.Errors);
        school.Dispose();
    }

    [Theory]
    [InlineData("given back")]
    [InlineData("left in the editor")]
    [InlineData("disconnected")]
    [InlineData("logged out")]
    public void The_own_school_is_whole_however_it_ends(string end)
    {
        string[] served = school.Served();
        school.TryLayout();
        school.Click(Bar, "btnOther");
        Change();
        Assert.Equal(served, school.Served());
        if (end == "logged out")
        {
            Lua("School.Leave('')");
            school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
            school.Enter();
            school.Pass(20);
        }
        else
        {
            if (end == "disconnected")
            {
                school.Server.Drop(Practice.ServerRole.Gate);
                school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") != null, 900);
                school.Game.RunUntil(() => PlayedGame.UI("Tip/Wait") == null, 3000);
            }
            if (end == "left in the editor")
                Lua("Panels.CloseLast()"); // Escape
            else
                school.Click(Editor, "bar/btnLeave");
            school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_1") != null);
            Assert.Equal((39977, 0), (PlayedSchool.Building("b2").GridIndex, PlayedSchool.Building("b2").RotationAngle));
            Assert.Equal(6, PlayedSchool.Objects.GetBuildingGoDict().Values.Count(thing => thing.ActiveInScene && thing.Get<BuildSnapUnit>()!.TempId == 50001));
            if (end == "left in the editor")
                school.Click(Bar, "btnOther");
            school.Click(Bar, "btnBack");
            school.Pass(2);
        }
        Assert.Equal(before, SchoolState.Look());
        Assert.Equal(served, school.Served());
        // every house answers again
        school.Tap("b1");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
    }

    [Fact]
    public void A_layout_that_is_taken_over_stands_after_the_next_login()
    {
        school.TryLayout();
        school.Click(Bar, "btnOther");
        Change();
        school.Click(Editor, "bar/btnSave");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null);
        school.Agree();
        school.Pass(2);
        string[] taken = SchoolState.Look();
        Assert.Equal([.. before.Where(line => line.StartsWith("disciple")), .. before.Where(line => line.StartsWith("resident"))],
            taken.Where(line => line.StartsWith("disciple")).Concat(taken.Where(line => line.StartsWith("resident"))));
        Assert.Contains("b2 10301 42376 90", PlayedSchool.Known());

        // seven lanterns, of which the player had two; his walls lie in the box
        Assert.Equal(7, PlayedSchool.Known().Count(line => line.Contains(" 50001 ")));
        Assert.Contains("b13 50001 42388 0", PlayedSchool.Known());
        Assert.Equal(3, BuildDataMgr.Instance.GetStorageBoxCount());
        Lua("School.Leave('')");
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        school.Enter();
        school.Pass(20);
        Assert.Equal(taken, SchoolState.Look());
    }

    /// <summary>Moves and turns the forge, takes a lantern away, and puts up one from the box and a new one.</summary>
    void Change()
    {
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_6") != null);
        school.Pass(1);
        school.TakeUp("b2");
        school.Drag(PlayedSchool.Pixel("b2"), PlayedSchool.Pixel(42376));
        school.ClickMenu("btnRotLeft");
        school.ClickMenu("btnSure");
        school.Tap("layout_1");
        school.Game.RunUntil(() => PlayedSchool.Building("layout_1").IsEnableEditor);
        school.ClickMenu("btnDeleteDecorate");
        Assert.Null(PlayedSchool.Objects.GetBuildingGo("layout_1"));

        school.Click(Editor, "bar/btnBox");
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI(Editor)!).Child("box")!).Child("list")!).At(0));
        PutDown("b13", 42388);
        school.Click(Editor, "bar/btnStore");
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Main") != null);
        school.Click(((UIComponent)((UIComponent)((UIComponent)PlayedGame.UI("BuildingMain/Main")!).Child("window")!).Child("list")!).At(0));
        PutDown("tempBuildUnit", 42382);
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Main") != null);
        school.Click("BuildingMain/Main", "window/btnClose");
    }

    void PutDown(string uid, int cell)
    {
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit?.UUID == uid);
        school.Settle();
        school.Drag(PlayedSchool.Pixel(uid), PlayedSchool.Pixel(cell));
        school.ClickMenu("btnSure");
    }

    static void Lua(string code) => LuaHelper.GetLuaManager()!.Lua!.Run(code);
}
