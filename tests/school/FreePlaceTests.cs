namespace Tests.School;

/// <summary>Where new buildings stand before the player has touched them.</summary>
public sealed class FreePlaceTests : IDisposable
{
    readonly PlayedSchool school = new();

    public FreePlaceTests() => school.Enter();

    public void Dispose()
    {
        school.Dispose();
        Assert.Empty(school.Game.Errors);
    }

    static bool IsOnWay(string uid) => Physics.Overlap(PlayedSchool.Building(uid).Transform.Position, 1).Any(thing => thing.Object.Tag == "Way");

    [Fact]
    public void Houses_that_want_the_same_place_stand_beside_the_ways()
    {
        string[] houses = ["灵田", "福神", "福神"];
        for (int i = 0; i < houses.Length; i++)
        {
            string uid = "b" + (14 + i);
            school.Order(houses[i]);
            school.Game.RunUntil(() => BuildDataMgr.Instance.ContainsData(uid));
            Assert.False(IsOnWay(uid));
        }
        school.Agree();
    }

    [Theory]
    [InlineData(0, 8)]      // the middle of the yard
    [InlineData(0, 30)]     // the way from the gate
    [InlineData(0, -13)]    // behind the hall
    [InlineData(-24, -6)]   // where the forge stands
    public void A_decoration_stands_where_it_is_seen_and_not_on_a_way(float x, float z)
    {
        var camera = PlayedSchool.Eye.Transform;
        Assert.True(Physics.Ray(camera.Position, camera.Forward, 1000, GameConst.GroundLayer, out var seen));
        var rig = CameraController.Instance!;
        rig.SetCameraPos(rig.Transform.Position + new Vector3(x, 0, z) - seen.Point, false);
        school.Settle();
        school.Order("石灯");
        school.Game.RunUntil(() => SchoolLayoutEditorPanel.Instance.SelectBuildSnapUnit != null);
        school.Settle();
        var lantern = PlayedSchool.Building("tempBuildUnit");
        Assert.InRange(Vector3.Distance(lantern.Transform.Position, new Vector3(x, 0, z)), 0, 16);
        Assert.True(lantern.IsCanPlace() && !IsOnWay("tempBuildUnit"));
        Assert.True(Physics.Ray(camera.Position, lantern.Transform.Position + Vector3.UnitY - camera.Position, 1000, -1, out seen));
        Assert.True(seen.Collider.Transform.IsBelow(lantern.Transform));
    }
}
