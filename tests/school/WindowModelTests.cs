namespace Tests.School;

/// <summary>Models, a building and effects in a window of the game.</summary>
public sealed class WindowModelTests : IDisposable
{
    readonly PlayedSchool school = new();

    public WindowModelTests()
    {
        school.Enter();
        school.Click("MainPanel/Main", "btnShow");
        school.Game.RunUntil(() => PlayedGame.UI("Showcase/Main") != null);
    }

    public void Dispose()
    {
        Assert.Empty(school.Game.Errors);
        school.Dispose();
    }

    [Fact]
    public void A_rider_changes_places_and_goes_with_its_window()
    {
        Run("骑鹤的弟子");
        school.Game.RunUntil(() => Shown("holder") != null);
        var crane = Shown("holder")!;
        var rider = crane.AllBelow<SimpleUnitCtrl>().Single();
        Assert.Equal("RidePoint", rider.Transform.Parent!.Name);
        Assert.All(crane.AllBelow<SkinnedView>(), view => Assert.Equal("SimpleUnlitCutout_UI", view.Materials[0].Shader!.Name));
        App.RunFrames(10);
        Assert.True(rider.Object.Get<Animator>()!.IsInState("Base Layer.ride"));
        school.Click("Showcase/Main", "stage/btnSwap");
        Assert.Equal((null, crane), (Shown("holder"), Shown("holder2")));

        school.Click("Showcase/Main", "window/btnClose");
        App.RunFrames(2);
        Assert.False(crane.IsAlive());
    }

    [Fact]
    public void A_building_and_a_flat_figure_stand_in_windows()
    {
        Run("大殿小样");
        school.Game.RunUntil(() => Shown("holder") != null);
        Assert.All(Shown("holder")!.AllBelow<MeshView>().Where(view => view.Object.Tag != GameConst.FxTag),
            view => Assert.Equal("SimpleUnlitCutout_UI", view.Materials[0].Shader!.Name));

        Run("灯与光");
        school.Game.RunUntil(() => Shown("holder")?.Get<FlatRig>() != null);
        var lamp = Shown("holder")!.Transform.Find("lamp")!;
        float least = 0, most = 0;
        for (int i = 0; i < 30; i++)
        {
            App.RunFrames(1);
            (least, most) = (MathF.Min(least, lamp.LocalPosition.X), MathF.Max(most, lamp.LocalPosition.X));
        }
        Assert.True(most > 40 && least < -30, $"{least} to {most}");
        App.RunFrames(60);
        Assert.InRange(MathF.Abs(lamp.LocalPosition.X), 0, 11); // it has calmed down and goes on by itself
    }

    static void Run(string title) => LuaHelper.GetLuaManager()!.Lua!.Run($"Showcase.Run('{title}')");

    static SceneObject? Shown(string place)
    {
        var stage = (UIComponent)((UIComponent)PlayedGame.UI("Showcase/Main")!).Child("stage")!;
        return ((UIGraph)((UIComponent)stage.Child("room")!).Child(place)!).Wrapper?.Target;
    }
}
