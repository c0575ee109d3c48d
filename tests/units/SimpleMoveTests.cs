namespace Tests.Units;

public class SimpleMoveTests : EngineTest
{
    readonly SceneObject walker = new("walker");
    readonly SimpleMoveToTarget mover;
    readonly List<string> story = [];

    public SimpleMoveTests()
    {
        mover = walker.Add<SimpleMoveToTarget>();
        (mover.destionGridIndex, mover.targetRotY) = (7, 90);
        mover.OnStartPath = () => story.Add("starts");
        mover.OnStopPath = () => story.Add("stops");
        mover.OnFinishPath = Arrive;
    }

    void Arrive(int cell, Vector3 rotation, SceneObject who) => story.Add($"{who.Name} at {cell}, {rotation.Y}");

    [Fact]
    public void Arrival_is_told_once_and_may_begin_the_next_way()
    {
        mover.OnFinishPath += (_, _, _) =>
        {
            mover.OnFinishPath = Arrive;
            mover.StartMove(Vector3.Zero, false);
        };
        mover.StartMove(new Vector3(0, 0, -4), false);
        App.RunFrames(58);
        Assert.Equal(["starts", "walker at 7, 90"], story);
        App.RunFrames(60);
        mover.StartMove(Vector3.One, false);
        App.RunFrames(60);
        Assert.Equal(["starts", "walker at 7, 90", "starts", "walker at 7, 90", "starts"], story);
    }

    /// <summary>Speed and arrival distance follow the scale, and the clock does so too.</summary>
    [Theory]
    [InlineData(1, 2), InlineData(2, 8), InlineData(0, 0)]
    public void A_second_leads_as_far_as_the_scale_of_time_demands(float scale, float distance)
    {
        Clock.Scale = scale;
        mover.StartMove(new Vector3(100, 0, 0), false);
        App.RunFrames(30);
        Assert.Equal(distance, walker.Transform.Position.X, 0.01f);
        Assert.Equal(90, walker.Transform.Euler.Y, 0.01f);
        mover.StopMove();
        App.RunFrames(30);
        Assert.Equal(distance, walker.Transform.Position.X, 0.01f);
        Assert.Equal(["starts", "stops"], story);
    }

    [Fact]
    public void Nobody_runs_past_his_goal()
    {
        mover.moveSpeed = 1000;
        mover.StartMove(new Vector3(5, 0, 5), false);
        App.RunFrames(1);
        Assert.Equal(new Vector3(5, 0, 5), walker.Transform.Position);
        Assert.Contains("walker at 7, 90", story);
    }
}
