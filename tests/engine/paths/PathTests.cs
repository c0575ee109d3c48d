namespace Tests.Paths;

public class PathTests : EngineTest
{
    // north (larger z) is the last line; # is closed ground
    static readonly string[] Yard =
    [
        "..........",
        "..........",
        "########..",
        "..........",
        "......####",
        "......#..#",
        "......####",
    ];

    readonly PathSystem system = new SceneObject("paths").Add<PathSystem>();
    readonly PathSeeker seeker = new SceneObject("unit").Add<PathSeeker>();

    public PathTests()
    {
        float[] heights = [.. Yard.SelectMany(line => line).Select((cell, i) => cell == '#' ? PathMap.Closed : i / 10 * 0.5f)];
        system.Load(new PathMap(Vector2.Zero, 1, 10, heights).ToBytes());
    }

    WalkPath Walk(Vector3 from, Vector3 to)
    {
        var path = seeker.StartPath(from, to);
        Assert.True(App.RunUntil(() => path.IsDone, 3));
        return path;
    }

    static bool IsFree(Vector3 place) => Yard[(int)MathF.Round(place.Z)][(int)MathF.Round(place.X)] == '.';

    [Fact]
    public void A_way_leads_round_a_wall_from_the_very_start_to_the_very_end()
    {
        var path = Walk(new Vector3(0.2f, 0, 0.1f), new Vector3(1.3f, 9, 3.2f));
        Assert.Equal(PathState.Complete, path.State);
        Assert.Equal((new Vector3(0.2f, 0, 0.1f), new Vector3(1.3f, 1.5f, 3.2f)), (path.Points[0], path.Points[^1]));
        Assert.All(path.Points, point => Assert.True(IsFree(point), point.ToString()));
        int cells = path.Points.Count;

        seeker.Object.Add<PathSmoother>();
        path = Walk(new Vector3(0, 0, 0), new Vector3(1, 0, 3));
        Assert.True(path.Points.Count < cells);
        Assert.All(path.Points, point => Assert.True(IsFree(point), point.ToString()));
        Assert.All(path.Points.Skip(1).Zip(path.Points), pair => Assert.InRange(Vector3.Distance(pair.First, pair.Second), 0, 3.5f));
        Assert.Single(Walk(Vector3.One, Vector3.One).Points);
    }

    [Fact]
    public void Closed_places_mean_the_nearest_open_one()
    {
        Assert.Equal(new Vector3(3, 0.5f, 1), Walk(Vector3.Zero, new Vector3(3, 0, 1.8f)).Points[^1]);
        var path = Walk(Vector3.Zero, new Vector3(7, 0, 5));
        Assert.Equal((PathState.Partial, new Vector3(7, 1.5f, 3)), (path.State, path.Points[^1]));
        path = Walk(Vector3.Zero, new Vector3(500, 0, 5));
        Assert.True(path.HasError && path.ErrorText != "");
    }

    [Fact]
    public void Obstacles_close_the_ground_while_they_stand_there()
    {
        var door = new SceneObject("door").Add<BoxShape>();
        door.Size = new Vector3(1.6f, 2, 0.5f);
        door.Transform.Position = new Vector3(8.5f, 0, 2);
        var obstacle = door.Object.Add<DynamicObstacle>();
        App.RunFrames(1);
        Assert.Equal(PathState.Partial, Walk(Vector3.Zero, new Vector3(1, 0, 3)).State);
        system.Load(system.Graph!.Map.ToBytes());
        Assert.Equal(PathState.Partial, Walk(Vector3.Zero, new Vector3(1, 0, 3)).State);
        door.Transform.Position = new Vector3(8.5f, 0, 20);
        App.RunFrames(1);
        Assert.Equal(PathState.Complete, Walk(Vector3.Zero, new Vector3(1, 0, 3)).State);
        door.Transform.Position = new Vector3(8.5f, 0, 2);
        system.Rescan(door.WorldBounds);
        obstacle.Enabled = false;
        Assert.Equal(PathState.Complete, Walk(Vector3.Zero, new Vector3(1, 0, 3)).State);
    }

    [Theory]
    [InlineData(0, 4, 7), InlineData(90, 6, 4), InlineData(180, 4, 1), InlineData(270, 2, 4)]
    public void Whoever_goes_to_a_house_gets_to_its_door(float turn, float x, float z)
    {
        system.Load(new PathMap(Vector2.Zero, 1, 10, new float[100]).ToBytes());
        var house = new SceneObject("house").Add<BoxShape>();
        house.Size = new Vector3(turn % 180 == 0 ? 3 : 5, 4, turn % 180 == 0 ? 5 : 3) - new Vector3(0.1f);
        house.Transform.Position = new Vector3(4, 0, 4);
        house.Transform.Euler = new Vector3(0, turn, 0);
        house.Object.Add<DynamicObstacle>();
        App.RunFrames(1);
        var path = Walk(Vector3.Zero, new Vector3(4.2f, 1.5f, 3.9f));
        Assert.Equal((PathState.Complete, new Vector3(x, 0, z)), (path.State, path.Points[^1]));
    }

    [Fact]
    public void Only_the_newest_search_is_told_and_failures_too()
    {
        var story = new List<string>();
        seeker.BeforeSearch += path => story.Add($"begin {path.To.X}");
        seeker.PathCompleted += path => story.Add($"end {path.To.X} {path.State}");
        var first = seeker.StartPath(Vector3.Zero, new Vector3(4, 0, 0));
        var second = seeker.StartPath(Vector3.Zero, new Vector3(5, 0, 0));
        Assert.Empty(story);
        App.RunFrames(2);
        Assert.Equal(["begin 5", "end 5 Complete"], story);
        Assert.True(!first.IsDone && second.IsDone);
        story.Clear();
        seeker.StartPath(Vector3.Zero, new Vector3(6, 0, 0));
        seeker.Cancel();
        App.RunFrames(2);
        Assert.Empty(story);

        system.Load([]);
        Assert.True(seeker.StartPath(Vector3.Zero, new Vector3(7, 0, 0)).HasError);
        App.RunFrames(2);
        Assert.Equal(["begin 7", "end 7 Error"], story);
        int answers = 0;
        var alone = new WalkPath(Vector3.Zero, Vector3.One);
        alone.Completed += _ => answers++;
        system.Search(alone);
        App.RunFrames(3);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void A_path_that_was_given_back_serves_the_next_search()
    {
        var walked = Walk(Vector3.Zero, new Vector3(9, 0, 0));
        seeker.Return(walked); // too early: it is still the newest
        var current = Walk(Vector3.Zero, new Vector3(5, 0, 0));
        Assert.NotSame(walked, current);
        seeker.Return(walked);
        int told = 0;
        var again = seeker.StartPath(new Vector3(2, 0, 0), new Vector3(4, 0, 1));
        again.Completed += _ => told++;
        Assert.True(again == walked && !again.IsDone && again.Points.Count == 0);
        App.RunFrames(3);
        Assert.Equal((1, PathState.Complete), (told, again.State));
        Assert.Equal((new Vector3(2, 0, 0), new Vector3(4, 0.5f, 1)), (again.Points[0], again.Points[^1]));
    }

    [Fact]
    public void A_long_search_takes_several_frames_and_begins_anew_on_other_ground()
    {
        // a yard that is open to the west, whose whole inside is looked at before anybody leaves it
        const int size = 150;
        float[] Ground(int wall) => [.. Enumerable.Range(0, size * size).Select(i => (i % size, i / size) is var (x, z)
            && (x == wall && z is > 10 and < 140 || z is 10 or 140 && x > 10 && x <= wall) ? PathMap.Closed : 0)];
        var (from, to) = (new Vector3(100, 0, 75), new Vector3(140, 0, 75));
        system.Load(new PathMap(Vector2.Zero, 1, size, Ground(120)).ToBytes());
        var path = seeker.StartPath(from, to);
        App.RunFrames(2);
        Assert.False(path.IsDone);
        system.Load(new PathMap(Vector2.Zero, 1, size, Ground(130)).ToBytes());
        Assert.True(App.RunUntil(() => path.IsDone, 20));
        Assert.Equal((PathState.Complete, from, to), (path.State, path.Points[0], path.Points[^1]));
        Assert.DoesNotContain(path.Points, point => point.X == 130 && point.Z is > 10 and < 140);
        Assert.Contains(path.Points, point => point.X < 12); // round the yard's end
    }

    [Fact]
    public void Two_who_meet_pass_each_other()
    {
        var (a, b) = (new SceneObject("a").Add<Avoider>(), new SceneObject("b").Add<Avoider>());
        b.Transform.Position = new Vector3(0, 0, 10);
        a.SetTarget(new Vector3(0, 0, 10), 2, 2);
        b.SetTarget(Vector3.Zero, 2, 2);
        float nearest = float.MaxValue;
        for (int i = 0; i < 300; i++)
        {
            foreach (var unit in new[] { a, b })
                unit.Transform.Position += unit.MovementOf(unit.Transform.Position, 1 / 30f);
            nearest = MathF.Min(nearest, Vector3.Distance(a.Transform.Position, b.Transform.Position));
        }
        Assert.True(nearest > 0.9f, $"They came as near as {nearest}.");
        Assert.Equal(0, Vector3.Distance(a.Transform.Position, new Vector3(0, 0, 10)), 0.01f);
        Assert.Equal(0, b.Transform.Position.Length(), 0.01f);
    }
}
