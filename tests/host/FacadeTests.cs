namespace Tests;

public class FacadeTests : EngineTest
{
    sealed class Listener : View
    {
        public List<object?> Heard { get; } = [];

        public void Hear(params List<string> names) => RegisterMessage(this, names);

        public void Ignore(params List<string> names) => RemoveMessage(this, names);

        public override void OnMessage(Message message) => Heard.Add(message.Body);

        public TimerManager Timer => TimerManager;
        public ThreadManager? Threads => ThreadManager;
    }

    readonly SceneObject host = new("GameManager");

    [Fact]
    public void Start_up_adds_the_fifteen_managers_once()
    {
        AppFacade.Instance.StartUp();
        string[] names =
        [
            "QVBehaviourMgr", "LuaManager", "PanelManager", "SoundManager", "TimeManager", "NetworkManager", "ResourceManager", "GameManager",
            "SpawnerManager", "ObjectManager", "DataTableManager", "SceneManager", "SdkManager", "DeviceInfoManager", "PlayerAIManager",
        ];
        Assert.Equal(names, AppFacade.Instance.Managers.Keys);
        Assert.Equal(AppFacade.Instance.Managers.Values, host.Components.Where(component => component is QVBehaviourMgr or Manager));
        Assert.True(AppFacade.Instance.IsInit);
        Assert.True(AppFacade.Instance.HasCommand("DispatchMessage"));

        int count = host.Components.Count;
        AppFacade.Instance.StartUp();
        Assert.Equal(count, host.Components.Count);
    }

    [Fact]
    public void Managers_are_found_by_name_again_after_they_were_destroyed()
    {
        var view = host.Add<Listener>();
        Assert.Null(view.Timer);
        var timer = AppFacade.Instance.AddManager<TimerManager>("TimeManager");
        Assert.Same(timer, view.Timer);
        Assert.Same(timer, AppFacade.Instance.AddManager<TimerManager>("TimeManager"));
        Assert.Null(view.Threads);

        timer.DestroyNow();
        Assert.Null(view.Timer);
        Assert.Same(AppFacade.Instance.AddManager<TimerManager>("TimeManager"), view.Timer);
    }

    [Fact]
    public void Messages_reach_the_command_or_else_the_views()
    {
        var view = host.Add<Listener>();
        view.Hear();
        view.Hear("a", "b");
        view.Hear("a");
        AppFacade.Instance.Send("a", 1);
        AppFacade.Instance.Send("b", 2);
        AppFacade.Instance.Send("c", 3);
        Assert.Equal([1, 2], view.Heard);

        AppFacade.Instance.RegisterCommand("a", typeof(SocketCommand));
        view.Ignore("b");
        AppFacade.Instance.Send("a");
        AppFacade.Instance.Send("b");
        Assert.Equal(2, view.Heard.Count);
    }

    [Fact]
    public void Timer_calls_its_records_each_second()
    {
        new SceneObject("dispatcher").Add<QVBehaviourMgr>();
        var timer = host.Add<TimerManager>();
        var counters = Enumerable.Range(0, 3).Select(i => new SceneObject("counter").Add<Counter>()).ToArray();
        var records = counters.Select(counter => new TimerInfo("Counter", counter)).ToArray();
        foreach (var record in records.Concat(records))
            timer.AddTimerEvent(record);
        timer.StopTimerEvent(records[0]);
        timer.ResumeTimerEvent(records[0]);
        timer.RemoveTimerEvent(records[1]);
        timer.ResumeTimerEvent(records[1]);
        timer.RemoveTimerEvent(records[2]);

        App.RunFrames(75);
        Assert.Equal([0, 3, 0], counters.Select(counter => counter.Count));
        Assert.Equal(3, records[1].tick);
        timer.ResumeTimerEvent(records[2]); // it has left the list
        timer.StopTimer();
        App.RunFrames(60);
        Assert.Equal([0, 3, 0], counters.Select(counter => counter.Count));
    }

    [Fact]
    public void The_first_scene_starts_the_application_once_and_later_only_mends_its_camera()
    {
        var main = host.Add<Main>();
        App.RunFrames(1);
        Assert.True(AppFacade.Instance.IsInit);
        Assert.False(GameConst.bDebugLog || AppConst.bDebugLog || EngineLog.Enabled);
        Assert.Null(main.mainCamera);

        var again = new SceneObject("GameManager").Add<Main>();
        App.RunFrames(1);
        Assert.Same(again.mainCamera, Camera.Main!.Object);
        Assert.Equal(("Main Camera", 23f, unchecked((int)0xfe7fffdf)), (Camera.Main.Name, Camera.Main.Fov, Camera.Main.Mask));

        again.mainCamera!.SetActive(false);
        new SceneObject("GameManager").Add<Main>().mainCamera = again.mainCamera;
        App.RunFrames(1);
        Assert.True(again.mainCamera.Active);
    }
}
