namespace Tests.School;

/// <summary>People, buildings and flat figures in the windows of the game.</summary>
public sealed class WindowModelTests : IDisposable
{
    readonly PlayedSchool school = new();

    public WindowModelTests() => school.Enter();

    public void Dispose()
    {
        Assert.Empty(school.Game.Errors);
        school.Dispose();
    }

    [Fact]
    public void A_disciple_gets_on_his_crane_and_goes_with_his_window()
    {
        SceneObject? Person() => Shown("BuildingMain/Disciple", "person");
        LuaHelper.GetLuaManager()!.Lua!.Run("Game.OnClickPlayerModel(Disciples.Find('c7'))");
        school.Game.RunUntil(() => Person() != null);
        var onFoot = Person()!;
        var facing = onFoot.Transform.Rotation;
        school.Click("BuildingMain/Disciple", "window/btnMount");
        school.Game.RunUntil(() => Person() != onFoot);
        Assert.NotEqual(facing, onFoot.Transform.Rotation);
        var crane = Person()!;
        var rider = crane.AllBelow<SimpleUnitCtrl>().Single();
        Assert.Equal("RidePoint", rider.Transform.Parent!.Name);
        Assert.All(crane.AllBelow<SkinnedView>(), view => Assert.Equal("SimpleUnlitCutout_UI", view.Materials[0].Shader!.Name));
        App.RunFrames(10);
        Assert.True(rider.Object.Get<Animator>()!.IsInState("Base Layer.ride"));

        school.Click("BuildingMain/Disciple", "window/btnClose");
        App.RunFrames(2);
        Assert.Equal((false, false), (crane.IsAlive(), onFoot.IsAlive()));
    }

    [Fact]
    public void A_building_stands_in_its_own_window()
    {
        school.Tap("b3");
        school.Game.RunUntil(() => Shown("BuildingMain/Oper", "house") != null);
        Assert.All(Shown("BuildingMain/Oper", "house")!.AllBelow<MeshView>().Where(view => view.Object.Tag != GameConst.FxTag),
            view => Assert.Equal("SimpleUnlitCutout_UI", view.Materials[0].Shader!.Name));
    }

    [Fact]
    public void A_house_that_has_risen_shows_itself_for_a_moment()
    {
        LuaHelper.GetLuaManager()!.Lua!.Run("BuildingManager.ShowBuildingUpLvTip(LuaHelper.GetObjectManager():GetBuildDataByUid('b1'))");
        school.Game.RunUntil(() => Shown("Tip/Rise", "house") != null && Shown("Tip/Rise", "light") != null);
        var hall = Shown("Tip/Rise", "house")!;
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Rise") == null);
        App.RunFrames(2);
        Assert.False(hall.IsAlive());
    }

    [Fact]
    public void The_lamp_of_the_shop_swings_and_calms_down()
    {
        school.Click("MainPanel/Main", "btnShop");
        school.Game.RunUntil(() => Shown("MainPanel/Shop", "lamp")?.Get<FlatRig>() != null);
        var lamp = Shown("MainPanel/Shop", "lamp")!.Transform.Find("lamp")!;
        float least = 0, most = 0;
        for (int i = 0; i < 30; i++)
        {
            App.RunFrames(1);
            (least, most) = (MathF.Min(least, lamp.LocalPosition.X), MathF.Max(most, lamp.LocalPosition.X));
        }
        Assert.True(most > 40 && least < -30, $"{least} to {most}");
        App.RunFrames(60);
        Assert.InRange(MathF.Abs(lamp.LocalPosition.X), 0, 11); // it goes on by itself
    }

    /// <summary>What stands at a place of a window.</summary>
    static SceneObject? Shown(string window, string place) =>
        InternalUtil.GetAssignChildrens(PlayedGame.UI(window) as UIComponent, element => element is UIGraph && element.Name == place, false)
            .Cast<UIGraph>().SingleOrDefault()?.Wrapper?.Target;
}
