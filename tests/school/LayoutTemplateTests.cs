namespace Tests.School;

/// <summary>Another arrangement of the school is laid over it, edited, and taken away again.</summary>
public sealed class LayoutTemplateTests : IDisposable
{
    const string Template = """
        local function place(category, kind, id, cell, rotation, uid)
          return { buildCategory = category, buildTypeId = kind, tempId = id, gridIndex = cell, rotationAngle = rotation, buildUid = uid or '' }
        end
        local template = {
          place(2, 30, 50001, 44194, 0, 'layout_1'), place(2, 30, 50001, 44198, 0, 'layout_2'),
          place(1, 3, 10301, 39376, 90), place(1, 1, 10101, 38488, 0),
        }
        """;

    readonly PlayedSchool school = new();
    readonly string[] before;

    public LayoutTemplateTests()
    {
        school.Enter();
        school.Game.RunUntil(() => BuildDataMgr.Instance.QueDataCount == 0);
        school.Pass(2);
        before = Look();
        Run("Util.ShowSchoolTemplateLayout(true) LuaHelper.GetObjectManager().isBuildLayoutMode = true Util.LoadTemplateLayoutBuild(template, 1)");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_2") != null);
    }

    public void Dispose()
    {
        Assert.Empty(school.Game.Errors);
        school.Dispose();
    }

    [Fact]
    public void It_shows_and_goes_again_and_the_school_is_as_before()
    {
        Assert.Equal((39376, 90), (PlayedSchool.Building("b2").GridIndex, PlayedSchool.Building("b2").RotationAngle));
        Assert.False(PlayedSchool.Objects.GetBuildingGo("b9")!.Active); // the player's own lantern
        Run("Util.LoadTemplateLayoutBuild(template, 1)");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_2") != null);
        Assert.Equal(2, BuildDataMgr.Instance.GetTemplateBuildDataList().Count);
        Restore();
    }

    [Fact]
    public void Leaving_the_editor_unsaved_makes_the_template_whole()
    {
        PlayedSchool.Objects.RemoveBuildingGoByUid("layout_1");
        BuildDataMgr.Instance.RemoveTemplateBuildDataByUid("layout_1");
        Run("Util.ExitSchoolLayoutEditorByTemplate(template, 1)");
        school.Game.RunUntil(() => PlayedSchool.Objects.GetBuildingGo("layout_1") != null);
        Run("Util.ResetBuildMoveState()");
        Restore();
    }

    void Restore()
    {
        Run("Util.RestoringCustomeBuildLayout() Util.ShowSchoolTemplateLayout(false)");
        school.Game.RunUntil(() => BuildDataMgr.Instance.QueDataCount == 0);
        school.Pass(1);
        Assert.Equal(before, Look());
        school.Agree();
    }

    static void Run(string script) => LuaHelper.GetLuaManager()!.Lua!.Run(Template + "\n" + script);

    /// <summary>Every building as it stands.</summary>
    static string[] Look() => [.. PlayedSchool.Objects.GetBuildingGoDict().Select(pair =>
        $"{pair.Key} {pair.Value.ActiveInScene} {Vector3.Round(pair.Value.Transform.Position)} {pair.Value.Get<BuildSnapUnit>()!.RotationAngle}").Order()];
}
