using Engine.Headless;

namespace Tests.Startup;

public class ConsoleCommandTests
{
    static void Type(string line)
    {
        var window = (HeadlessWindow)App.Form.Window;
        window.Add(new WindowEvent(WindowEventKind.Text, Text: line));
        window.Add(new WindowEvent(WindowEventKind.Key, Text: "Return"));
        App.RunFrames(1);
    }

    [Fact]
    public void A_developer_switches_the_log_on_loads_nine_boxes_and_changes_the_scene()
    {
        using var game = new PlayedGame();
        game.RunToLogin();
        ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(WindowEventKind.Key, Text: "F12"));
        App.RunFrames(2);
        Assert.True(DebugConsole.Current!.Visible);

        Type("EnableLog");
        Assert.True(GameLogMgr.Instance.IsWriting);
        Type("OnTestLoadModel");
        game.RunUntil(() => Boxes() == 9);
        Type("OnDestoryLoadModel");
        Assert.Equal(0, Boxes());
        Type("OnEnableShadowBlur 2");
        Type("Fly");
        Assert.Contains("There is no command \"Fly\"", string.Join('\n', DebugConsole.Current.Log));

        Type("ChangeScene nowhere");
        Type("ChangeProfilerScene");
        App.RunFrames(5);
        Assert.Equal("QVProfiler", Scenes.Active.Name);
        Assert.Contains(game.Errors, error => error.Contains("nowhere"));
        Type("DisableLog");
        Assert.False(GameLogMgr.Instance.IsWriting || AppConst.bDebugLog || EngineLog.Enabled);
    }

    [Fact]
    public void A_developer_sees_errors_of_scripts_though_the_log_was_never_on()
    {
        using var game = new PlayedGame(change: options => options.Engine.KeepLog = false);
        game.RunToLogin();
        var logged = new List<string>();
        EngineLog.Received += entry => logged.Add(entry.Text);
        var scripts = LuaHelper.GetLuaManager()!;
        scripts.DoString("UpdateBeat:Add(function() local nobody; nobody.name = 1 end) Util.LogError('the shop is empty') Util.Log('all is well')");
        LogUtil.LogError($"house {7} has no door");
        App.RunFrames(100);
        string log = string.Join('\n', DebugConsole.Current!.Log);
        Assert.Contains("the shop is empty", log);
        Assert.Contains("house 7 has no door", log);
        Assert.Single(DebugConsole.Current.Log, line => line.Contains("attempt to index local 'nobody'"));
        Assert.EndsWith("more times", log);
        Assert.DoesNotContain("all is well", log);
        Assert.Empty(logged);
    }

    static int Boxes() => World.Objects().Count(thing => thing.Name.StartsWith("r211") && thing.Transform.Parent == null);
}
