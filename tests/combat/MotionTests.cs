namespace Tests.Combat;

/// <summary>A yard of 20 × 20 cells with a wall across it, open at one end, and one walker.</summary>
public class MotionTests : EngineTest
{
    const int Cells = 20, WallRow = 10, Gap = 18;

    readonly MoveToTargetPos walker;
    readonly List<string> told = [];

    public MotionTests()
    {
        new SceneObject("dispatcher").Add<QVBehaviourMgr>();
        float[] heights = [.. Enumerable.Range(0, Cells * Cells).Select(cell => cell / Cells == WallRow && cell % Cells < Gap ? PathMap.Closed : 0)];
        AStarPathManager.Instance.InitPath(new PathMap(Vector2.Zero, 1, Cells, heights).ToBytes());
        walker = new SceneObject("walker").Add<MoveToTargetPos>();
        walker.speed = 8;
        walker.OnStartPath += _ => told.Add("start");
        walker.OnStopPath += isFinished => told.Add(isFinished ? "there" : "stop");
        walker.OnFinishPath += () => told.Add("finish");
    }

    Transform Unit => walker.Transform;

    [Fact]
    public void Walks_round_a_wall_at_its_speed_and_faces_where_it_goes()
    {
        var goal = new Vector3(2.3f, 0, 15.2f);
        float way = 0, sideways = 0;
        walker.StartNav(goal);
        int begin = Clock.Frame;
        while (!told.Contains("finish") && Clock.Frame < begin + 300)
        {
            var before = Unit.Position;
            App.RunFrames(1);
            var step = Unit.Position - before;
            way += step.Length();
            Assert.InRange(step.Length(), 0, 8 * Clock.Delta + 1e-3f);
            Assert.False(MathF.Abs(Unit.Position.Z - WallRow) < 0.4f && Unit.Position.X < Gap - 1, $"in the wall at {Unit.Position}");
            if (step.Length() > 0.1f)
                sideways += 1 - Vector3.Dot(step.Unit(), Unit.Forward);
        }
        Assert.Equal(["start", "there", "finish"], told);
        Assert.InRange(Vector3.Distance(Unit.Position, goal), 0, 0.1f);
        // no frame is lost at the points on the way
        Assert.InRange((Clock.Frame - begin) * Clock.Delta, way / 8, way / 8 + 0.2f);
        Assert.InRange(sideways, 0, 3);
    }

    [Fact]
    public void Whoever_is_stopped_stays_where_he_is()
    {
        walker.StartNav(new Vector3(0, 0, 8));
        App.RunFrames(15);
        walker.StopNav();
        var place = Unit.Position;
        Assert.InRange(place.Z, 1, 7);

        // while the way is still being looked for, too
        walker.StartNav(Vector3.Zero);
        walker.StopNav();
        App.RunFrames(15);
        Assert.Equal(place, Unit.Position);
        Assert.Equal(["start", "stop", "stop"], told);
    }

    [Fact]
    public void Nobody_sets_out_while_the_ground_of_the_scene_is_on_its_way()
    {
        AStarPathManager.Instance.IsReqLoadData = true;
        walker.StartNav(new Vector3(0, 0, 8));
        App.RunFrames(15);
        Assert.Equal(Vector3.Zero, Unit.Position);
    }

    [Fact]
    public void A_goal_that_moves_each_frame_is_followed()
    {
        for (int i = 0; i < 60; i++)
        {
            walker.StartNav(new Vector3(5 + i * 0.1f, 0, 5));
            App.RunFrames(1);
        }
        Assert.True(Unit.Position.X > 4, Unit.Position.ToString());
    }

    [Fact]
    public void A_way_that_is_not_there_is_told_once()
    {
        walker.StartNav(new Vector3(500, 0, 5));
        App.RunFrames(5);
        Assert.Equal(["stop"], told);

        // where the ground did not load it goes straight there
        AStarPathManager.Instance.InitPath([]);
        walker.StartNav(new Vector3(5, 0, 5));
        App.RunFrames(60);
        Assert.Equal(["stop", "start", "there", "finish"], told);
        Assert.InRange(Vector3.Distance(Unit.Position, new Vector3(5, 0, 5)), 0, 0.1f);
    }

    [Fact]
    public void Those_who_steer_themselves_pass_each_other_and_arrive()
    {
        var agents = new[] { new Vector3(2, 0, 5), new Vector3(14, 0, 5) }.Select(place =>
        {
            var agent = new SceneObject("agent").Add<QVRVOAgent>();
            agent.Transform.Position = place;
            agent.maxSpeed = 3;
            return agent;
        }).ToArray();
        agents[0].StartNav(agents[1].Transform.Position);
        agents[1].StartNav(agents[0].Transform.Position);
        float nearest = 100;
        for (int i = 0; i < 240; i++)
        {
            App.RunFrames(1);
            nearest = MathF.Min(nearest, Vector3.Distance(agents[0].Transform.Position, agents[1].Transform.Position));
        }
        Assert.InRange(nearest, 0.5f, 3);
        Assert.InRange(Vector3.Distance(agents[0].Transform.Position, new Vector3(14, 0, 5)), 0, 0.3f);
        Assert.InRange(Vector3.Distance(agents[1].Transform.Position, new Vector3(2, 0, 5)), 0, 0.3f);
    }
}
