namespace Tests.DeviceOfTheGame;

public class AnalyticsTests : EngineTest
{
    [Fact]
    public void Events_carry_common_properties_and_their_duration_until_the_player_opts_out()
    {
        Analytics.SetProperties(new Dictionary<string, object?> { ["server"] = 1.0, ["level"] = 2.0 });
        Analytics.StartTimer("walk");
        App.RunFrames(30);
        Analytics.Track("walk", new Dictionary<string, object?> { ["level"] = 3.0 });
        Analytics.UnsetProperty("server");
        Analytics.Track("walk");
        Analytics.OptOut(deletesUser: false);
        Analytics.Track("lost");
        Analytics.OptIn();
        Analytics.Calibrate(1_000);
        Analytics.Track("late");
        var events = Analytics.Events.ToArray();
        Assert.Equal((1.0, 3.0), (events[0].Properties["server"], events[0].Properties["level"]));
        Assert.Equal(1, (double)events[0].Properties["duration"]!, 0.05);
        Assert.Equal(["level"], events[1].Properties.Keys);
        Assert.Equal(("late", 1970), (events[2].Name, events[2].Time.Year));
    }

    [Fact]
    public void What_is_known_about_the_player_is_set_counted_and_listed()
    {
        static Dictionary<string, object?> Of(string name, object value) => new() { [name] = value };
        Analytics.SetUser(Of("name", "Ann"));
        Analytics.SetUserOnce(Of("name", "Ben"));
        Analytics.AddToUser(Of("fights", 2.0));
        Analytics.AddToUser(Of("fights", 3.0));
        Analytics.AppendToUser(Of("friends", "Cai"));
        Analytics.AppendToUser(Of("friends", new List<string> { "Dan", "Eva" }));
        Assert.Equal(("Ann", 5.0), (Analytics.User["name"], Analytics.User["fights"]));
        Assert.Equal(["Cai", "Dan", "Eva"], (IEnumerable<object?>)Analytics.User["friends"]!);
        Analytics.UnsetUser("name");
        Assert.Equal(2, Analytics.User.Count);
        Analytics.OptOut(deletesUser: true);
        Assert.Empty(Analytics.User);
    }
}
