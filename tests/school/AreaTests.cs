namespace Tests.School;

/// <summary>Wasteland is cleared piece by piece.</summary>
public sealed class AreaTests : IDisposable
{
    const int First = 42962, Second = 46018;

    readonly PlayedSchool school = new();

    public AreaTests()
    {
        school.Enter();
        school.Game.RunUntil(() => Area(First) != null && Area(Second) != null);
    }

    public void Dispose() => school.Dispose();

    [Fact]
    public void A_piece_is_cleared_and_the_next_one_gets_its_sign()
    {
        Assert.Equal(Area(First), LockedAreas.Instance.GetCurLockUnopenArea());
        Touch(2);
        Assert.Null(PlayedGame.UI("BuildingMain/Oper")); // not yet
        Clear(1);
        school.Game.RunUntil(() => Effects(First)[1]);
        Assert.Equal([true, true, false], Effects(First)); // one after the other
        school.Game.RunUntil(() => Area(First) == null);
        Assert.Equal(Area(Second), LockedAreas.Instance.GetCurLockUnopenArea());
        Assert.Equal("清理荒地", BuildDataMgr.Instance.GetBuildDataDict()[Area(Second)!.Name].name);
        Assert.False(BuildDataMgr.Instance.ContainsData("LockUnopenArea_" + First));

        // the server remembers it
        school.ClickLeave();
        school.Game.RunUntil(() => PlayedGame.UI("Login/Main") != null, 900);
        school.Enter();
        school.Game.RunUntil(() => Area(Second) != null);
        Assert.Equal((null, Area(Second)), (Area(First), LockedAreas.Instance.GetCurLockUnopenArea()));
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void A_refused_piece_can_be_touched_again_and_a_logout_asks_for_nothing()
    {
        school.Server.Refusal = "今天不行";
        Clear(1);
        school.Game.RunUntil(() => !Touchable(First));
        school.Game.RunUntil(() => Touchable(First) && Effects(First).All(shown => !shown), 200);
        school.Server.Refusal = null;

        Clear(1);
        int before = school.Server.Arrivals.Count(arrival => arrival.Id == 982);
        school.ClickLeave();
        App.RunFrames(120);
        Assert.Equal(before, school.Server.Arrivals.Count(arrival => arrival.Id == 982));
    }

    void Clear(int area)
    {
        Touch(area);
        school.Game.RunUntil(() => PlayedGame.UI("BuildingMain/Oper") != null);
        school.Click("BuildingMain/Oper", "window/btnDo");
    }

    static void Touch(int area)
    {
        Util.CallMethod("Game.ShowAreaOpenTip", area);
        App.RunFrames(10);
    }

    static SceneObject? Area(int cell) => Buildings.Instance.Group.Transform.Find("LockUnopenArea_" + cell)?.Object;

    static bool[] Effects(int cell)
    {
        var effects = Area(cell)!.Transform.Child(1);
        return [.. Enumerable.Range(0, effects.ChildCount).Select(i => effects.Child(i).Object.Active)];
    }

    static bool Touchable(int cell) => Util.FindChild(Area(cell)!.Transform, "open_area_collider", true)!.Object.Get<MeshShape>()!.Enabled;
}
