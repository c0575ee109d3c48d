using static Client.E_CuverAnimType;

namespace Tests;

public class CurveTests : EngineTest
{
    readonly SceneObject thing = new("thing");
    readonly CBezierCuverAni curve = new();
    readonly List<Vector3> ends = [];

    public CurveTests() => curve.endEvent = () => ends.Add(thing.Transform.Position);

    [Fact]
    public void It_moves_evenly_also_after_a_pause()
    {
        curve.SetGoValue(thing, Vector3.Zero, new Vector3(50, 0, 0), new Vector3(100, 0, 0));
        curve.Start();
        App.RunFrames(15);
        Assert.InRange(thing.Transform.Position.X, 40, 52);
        curve.Pause();
        float held = thing.Transform.Position.X;
        App.RunFrames(30);
        Assert.Equal(held, thing.Transform.Position.X);
        curve.Resume();
        curve.Resume(); // does not begin anew
        App.RunFrames(60);
        Assert.Equal([new Vector3(100, 0, 0)], ends);
        Assert.Equal(100, thing.Transform.Position.X);
    }

    [Theory]
    [InlineData(Loop, 100)]
    [InlineData(RandomLoop, 100)]
    [InlineData(PingPong, 100)]
    [InlineData(RandomPingPong, 100)]
    [InlineData(RandomLoop, 3)]         // one step long
    [InlineData(RandomPingPong, 3)]
    public void The_other_modes_go_on_until_they_are_stopped(E_CuverAnimType mode, float length)
    {
        curve.speed = 400;
        curve.SetGoValue(thing, Vector3.Zero, new Vector3(length / 2, 20, 0), new Vector3(length, 0, 0));
        curve.SetRandomRange(Vector3.Zero, Vector3.One, Vector3.Zero, Vector3.Zero, new Vector3(length, 0, 0), new Vector3(length + 1, 0, 0));
        curve.SetAnimType((sbyte)mode);
        curve.Start();
        App.RunFrames(120);
        Assert.InRange(ends.Count, 3, 120);
        bool turnsBack = mode is PingPong or RandomPingPong;
        Assert.All(ends, (end, i) => Assert.InRange(end.X, turnsBack && i % 2 == 1 ? 0 : length - 0.01f, turnsBack && i % 2 == 1 ? length / 2 : length + 1));
        curve.Stop();
        int count = ends.Count;
        App.RunFrames(60);
        Assert.Equal(count, ends.Count);
    }

    [Fact]
    public void Without_a_target_it_only_warns()
    {
        var warnings = new List<string>();
        EngineLog.Received += entry => warnings.Add(entry.Text);
        curve.Start();
        Assert.Contains(warnings, text => text.Contains("without setting a curved action target"));
    }
}
