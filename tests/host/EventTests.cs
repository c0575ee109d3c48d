namespace Tests;

public class EventTests : EngineTest
{
    readonly List<string> log = [];

    [Fact]
    public void Handlers_run_in_order_as_they_stood_when_the_broadcast_began()
    {
        MsgEvent.Broadcast("e", 1);
        MsgEvent.RemoveListener<int>("e", First);
        MsgEvent.AddListener<int>("e", First);
        MsgEvent.AddListener<int>("e", Second);
        MsgEvent.AddListener<int>("e", First);
        MsgEvent.Broadcast("e", 1);
        Assert.Equal(["first 1", "second 1", "first 1"], log);

        log.Clear();
        MsgEvent.Broadcast("e", 2);
        Assert.Equal(["first 2", "second 2"], log);
        MsgEvent.RemoveListener<int>("e", First);
        Assert.True(MsgEvent.HasListener("e"));
        MsgEvent.RemoveListener<int>("e", Second);
        Assert.False(MsgEvent.HasListener("e"));

        void First(int number) => log.Add("first " + number);

        void Second(int number)
        {
            log.Add("second " + number);
            if (number == 1)
                MsgEvent.RemoveListener<int>("e", First);
        }
    }

    [Fact]
    public void Other_signatures_are_refused_and_change_nothing()
    {
        MsgEvent.AddListener<string>("e", text => log.Add(text));
        var added = Assert.Throws<MsgEvent.ListenerException>(() => MsgEvent.AddListener<int>("e", _ => { }));
        Assert.Equal("Attempting to add listener with inconsistent signature for event type e. "
            + "Current listeners have type Callback_del`1 and listener being added has type Callback_del`1", added.Message);
        var removed = Assert.Throws<MsgEvent.ListenerException>(() => MsgEvent.RemoveListener("e", () => { }));
        Assert.Equal("Attempting to remove listener with inconsistent signature for event type e. "
            + "Current listeners have type Callback_del`1 and listener being removed has type Callback_del", removed.Message);
        var broadcast = Assert.Throws<MsgEvent.BroadcastException>(() => MsgEvent.Broadcast("e"));
        Assert.Equal("Broadcasting message \"e\" but listeners have a different signature than the broadcaster.", broadcast.Message);

        MsgEvent.Broadcast("e", "still there");
        Assert.Equal(["still there"], log);
    }

    [Fact]
    public void An_empty_handler_leaves_an_empty_entry()
    {
        MsgEvent.AddListener("e", null!);
        Assert.True(MsgEvent.HasListener("e"));
        Assert.Throws<MsgEvent.BroadcastException>(() => MsgEvent.Broadcast("e"));
        var error = Assert.Throws<MsgEvent.ListenerException>(() => MsgEvent.RemoveListener("e", () => { }));
        Assert.Equal("Attempting to remove listener with for event type \"e\" but current listener is null.", error.Message);
        MsgEvent.AddListener("e", () => log.Add("now"));
        MsgEvent.Broadcast("e");
        Assert.Equal(["now"], log);
    }

    [Fact]
    public void A_listener_that_has_ended_hears_nothing_more_of_a_broadcast_under_way()
    {
        var listeners = new Listeners();
        MsgEvent.AddListener<int, string>("e", (number, _) =>
        {
            if (number == 2)
                listeners.End();
        });
        listeners.On<int, string>("e", (number, text) => log.Add(text + number));
        MsgEvent.Broadcast("e", 1, "heard ");
        MsgEvent.Broadcast("e", 2, "heard ");
        listeners.On<int, string>("e", (number, text) => log.Add("again " + text + number));
        MsgEvent.Broadcast("e", 3, "heard ");
        Assert.Equal(["heard 1", "again heard 3"], log);
    }
}
