namespace Tests;

public class DispatcherTests : EngineTest
{
    sealed class Worker : QVBehaviour
    {
        public string Called = "";
        public List<string> Log = null!;
        public Action? OnUpdate;

        public override void MonoUpdate()
        {
            Log.Add(Called);
            OnUpdate?.Invoke();
        }

        public override void MonoLateUpdate() => Log.Add(Called + " late");

        public override void MonoFixedUpdate() => Log.Add(Called + " fixed");
    }

    readonly List<string> log = [];

    QVBehaviourMgr Dispatcher { get; } = new SceneObject("GameManager").Add<QVBehaviourMgr>();

    [Fact]
    public void Calls_in_order_of_registration_and_only_the_wanted_passes()
    {
        var (first, second, third) = (Add("1"), Add("2"), Add("3"));
        second.isReqLateUpdate = true;
        (third.isReqUpdate, third.isReqLateUpdate, third.isReqFixedUpdate) = (false, true, true);

        Assert.Equal(["1", "2", "2 late", "3 late"], Frame());
    }

    [Fact]
    public void Changes_during_a_pass_never_call_anybody_twice()
    {
        var (first, second, third) = (Add("1"), Add("2"), Add("3"));
        second.OnUpdate = () => second.Enabled = false;
        Assert.Equal(["1", "2"], Frame());
        Assert.Equal(["1", "3"], Frame());

        first.OnUpdate = () =>
        {
            first.OnUpdate = null;
            Add("4");
        };
        Assert.Equal(["1", "3", "4"], Frame());

        third.Object.DestroyNow();
        Assert.Equal(["1", "4"], Frame());
        Assert.Equal(2, Dispatcher.mbCount);
    }

    [Fact]
    public void A_failure_ends_the_pass_of_that_frame()
    {
        var first = Add("1");
        Add("2");
        first.OnUpdate = () => throw new InvalidOperationException("broken");
        Assert.Equal(["1"], Frame());
        Assert.Contains("broken", Assert.Single(Errors));

        first.OnUpdate = null;
        Assert.Equal(["1", "2"], Frame());
    }

    [Fact]
    public void Registers_only_while_it_lives()
    {
        Dispatcher.DestroyNow();
        var late = Add("late");
        Assert.Empty(Frame());
        Assert.Empty(Errors);
        Dispatcher.Register(late);
        Assert.Single(Errors);

        var next = new SceneObject("next").Add<QVBehaviourMgr>();
        Assert.Equal(0, next.mbCount);
        (late.Enabled, late.Enabled) = (false, true);
        Assert.Equal(["late"], Frame());
    }

    Worker Add(string name)
    {
        var worker = new SceneObject(name).Add<Worker>();
        (worker.Called, worker.Log) = (name, log);
        return worker;
    }

    List<string> Frame()
    {
        log.Clear();
        App.RunFrames(1);
        return [.. log];
    }
}
