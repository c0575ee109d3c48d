namespace Tests.Combat;

/// <summary>Units who notice things of their own accord, on the ground of a dungeon.</summary>
public sealed class SenseTests : IDisposable
{
    readonly PlayedFight fight = new();

    public void Dispose() => fight.Dispose();

    static Vector3 Place(int row, int column) => QVCombatGridMgr.Instance.GetWorldCenterPos(row, column, ModelPointAnchor.Center);

    /// <summary>The ground and the unit itself are no enemies, and whoever is attacked fights too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_comes_near_is_fought_though_nobody_began_a_fight(bool hasEyes)
    {
        var disciple = fight.AddDisciple(20, 8, life: 3000, strength: 60);
        var monster = fight.AddMonster(20, 20, life: 3000);
        if (hasEyes)
        {
            monster.Object.Add<QVSightSensor>().viewDistance = 14;
            monster.cacheTranform.LocalEuler = new Vector3(0, -90, 0);
            disciple.Object.Add<QVSightTrigger>();
        }
        else
        {
            monster.Object.Add<QVSphereTrigger>().radius = 6;
        }
        App.RunFrames(60);
        Assert.Equal((null, E_AIFSMState.Meditate), (monster.SharingBlackboard.trackGO, monster.fsmState));
        disciple.ChangeMoveToTargetState(Place(20, 17));
        Assert.True(App.RunUntil(() => monster.SharingBlackboard.trackGO == disciple.Object, 120));
        App.RunFrames(30 * 15);
        Assert.InRange(PlayedFight.LifeOf(disciple), 0, 2820);
        Assert.InRange(PlayedFight.LifeOf(monster), 0, 2820);
        Assert.Empty(fight.Errors);
    }

    [Fact]
    public void The_wounded_walk_to_where_they_recover()
    {
        var monster = fight.AddMonster(28, 20, life: 3000);
        monster.Object.Add<QVHealthSensor>();
        var spring = new SceneObject("spring").Add<QVHealthGiverTrigger>();
        (spring.Transform.Position, spring.radius) = (Place(24, 20), 12);
        App.RunFrames(20);
        Assert.Equal((E_AIFSMState.MoveTarget, true), (monster.fsmState, monster.animator!.GetBool("bRun")));
        App.RunFrames(90);
        Assert.InRange(Vector3.Distance(spring.Transform.Position, monster.cacheTranform.Position), 0, 1);
        Assert.Equal(E_AIFSMState.Meditate, monster.fsmState);
    }

    [Fact]
    public void Forces_lead_a_vehicle_that_others_know_to_be_near()
    {
        var rider = fight.AddDisciple(20, 14, life: 3000, strength: 60);
        rider.Object.Add<Push>();
        rider.Object.Add<Push>().weight = 0.5f;
        var vehicle = rider.Object.Add<Vehicle>();
        vehicle.mass = 2;
        var radar = fight.AddMonster(20, 18, life: 3000).Object.Add<QVRadar>();
        (radar.detectLayer, radar.detectRadius) = (-1, 10);
        App.RunFrames(20);
        Assert.Equal((new Vector3(30, 0, 0), rider.Object), (vehicle.acceleration, Assert.Single(radar.neighbors)));
        rider.cacheTranform.Position = Place(20, 2);
        App.RunFrames(20);
        Assert.Empty(radar.neighbors);
    }

    sealed class Push : Steering
    {
        public override Vector3 Force() => new(40, 0, 0);
    }
}
