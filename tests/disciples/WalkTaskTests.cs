using Tests.Trees;

namespace Tests.Disciples;

/// <summary>Hears how searches end.</summary>
public sealed class SearchListener : Component
{
    public readonly List<bool> Heard = [];

    [ByName] void OnFindAITargetPathError(bool isError) => Heard.Add(isError);
}

public class WalkTaskTests : EngineTest
{
    const float MostTurn = 17;

    // the ground rises to the north, which is the last line; # is closed
    static readonly string[] Yard =
    [
        "............",
        "............",
        "##########..",
        "............",
        "............",
    ];

    readonly SceneObject unit = new("unit");
    readonly SearchListener listener;

    public WalkTaskTests()
    {
        ContentTypes.Add(typeof(PathWalk).Assembly);
        listener = unit.Add<SearchListener>();
        var paths = AStarPathManager.Instance;
        paths.InitPath(new PathMap(Vector2.Zero, 1, 12,
            [.. Yard.SelectMany(line => line).Select((cell, i) => cell == '#' ? PathMap.Closed : i / 12 * 0.3f)]).ToBytes());
    }

    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    public void People_walk_round_corners_upright_and_without_jerks(float speed)
    {
        var goal = new Vector3(1, 1.2f, 4);
        unit.Transform.Position = new Vector3(1, 0, 0);
        var owner = TreeFile.Read($"QVAITree.QVMoveToTargetPos targetPos=$goal speed={speed} targetCurrentPoint=$point targetVectorPath=$way").Start(unit);
        owner.Tree!.LocalBoard.Set("goal", goal);
        App.RunFrames(3);
        Assert.True(owner.Tree.LocalBoard.TryGet("way", out List<Vector3>? way) && Vector3.Distance(way![^1], goal) < 0.01f);
        float walked = 0, longest = 0;
        int frames = 0;
        while (owner.IsRunning && frames++ < 400)
        {
            var (place, facing) = (unit.Transform.Position, unit.Transform.Forward);
            App.RunFrames(1);
            var step = unit.Transform.Position - place;
            Assert.InRange(Angles.Between(facing, unit.Transform.Forward), 0, MostTurn);
            Assert.InRange(step.Length(), 0, speed / 30 * 1.02f);
            Assert.Equal(0, unit.Transform.Forward.Y, 3);
            Assert.NotEqual('#', Yard[(int)MathF.Round(unit.Transform.Position.Z)][(int)MathF.Round(unit.Transform.Position.X)]);
            // nobody slides sideways
            if (step.Length() > 0.01f)
                Assert.InRange(Angles.Between(step with { Y = 0 }, unit.Transform.Forward), 0, 1);
            walked += step.Length();
            longest = MathF.Max(longest, step.Length());
        }
        Assert.InRange(Vector3.Distance(unit.Transform.Position, goal), 0, 0.2f);
        Assert.InRange(walked, 15, 24);
        // no slower than he should be, but for the corners
        Assert.InRange(longest, speed / 30 * 0.99f, speed / 30 * 1.02f);
        Assert.InRange(frames / 30f, walked / speed, walked / speed + 2.5f);
        Assert.True(owner.Tree.LocalBoard.TryGet("point", out int point) && point == 0 && way.Count == 0);
        Assert.Equal([false], listener.Heard);
    }

    [Fact]
    public void People_go_round_each_other_and_do_not_stop_where_somebody_stands()
    {
        unit.Transform.Position = new Vector3(1, 0, 0.5f);
        var (onTheWay, atTheGoal) = (new SceneObject("one"), new SceneObject("other"));
        onTheWay.Transform.Position = new Vector3(4, 0.15f, 0.5f);
        atTheGoal.Transform.Position = new Vector3(9, 0.15f, 0.5f);
        foreach (var person in new[] { unit, onTheWay, atTheGoal })
            Passers.Add(person.Transform, person.Transform);
        var owner = TreeFile.Read("QVAITree.QVMoveToTargetPos targetPos=9,0,0.5").Start(unit);
        float nearest = 9;
        int frames = 0;
        for (; owner.IsRunning && frames < 300; frames++)
        {
            App.RunFrames(1);
            nearest = MathF.Min(nearest, Vector3.Distance(unit.Transform.Position, onTheWay.Transform.Position));
        }
        Assert.InRange(nearest, 0.4f, 1.2f);
        Assert.InRange(Vector3.Distance(unit.Transform.Position, atTheGoal.Transform.Position), 0.8f, 1.2f);
        Assert.InRange(frames, 60, 150);
    }

    [Fact]
    public void A_failed_search_is_told_once_and_tried_again()
    {
        // another walk of the same unit shares its seeker
        var other = TreeFile.Read("QVAITree.QVMoveToTargetPos", "ai_Other").Start(unit);
        App.RunFrames(5);
        Assert.False(other.IsRunning);
        listener.Heard.Clear();
        AStarPathManager.Instance.InitPath([]);
        TreeFile.Read("QVAITree.QVMoveToTargetPos targetPos=5,0,0").Start(unit);
        App.RunFrames(3);
        Assert.Equal([true, true], listener.Heard);
    }

    [Fact]
    public void Whoever_is_stopped_in_a_search_can_walk_again()
    {
        var owner = TreeFile.Read("QVAITree.QVWander minWanderDistance=3 maxWanderDistance=3 finishStatus=failure").Start(unit);
        unit.Transform.Position = new Vector3(5, 0, 1);
        App.RunFrames(1);
        owner.StopTree();
        App.RunFrames(3);
        Assert.Empty(listener.Heard);
        owner.StartTree();
        Assert.True(App.RunUntil(() => !owner.IsRunning, 200));
        Assert.InRange(Vector3.Distance(unit.Transform.Position, new Vector3(5, 0, 1)), 0.5f, 3.2f);
    }

    [Fact]
    public void Without_the_paths_of_a_scene_nobody_moves_and_nobody_gives_up()
    {
        AStarPathManager.Instance.IsInitPath = false;
        var owner = TreeFile.Read("QVAITree.QVMoveToTargetPos targetPos=5,0,0").Start(unit);
        App.RunFrames(5);
        Assert.True(owner.IsRunning && unit.Transform.Position == Vector3.Zero);
        AStarPathManager.Instance.IsInitPath = true;
        Assert.True(App.RunUntil(() => !owner.IsRunning, 100));
        Assert.Equal(5, unit.Transform.Position.X, 0.2);
    }
}
