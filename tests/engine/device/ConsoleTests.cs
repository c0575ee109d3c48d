using Engine.Headless;

namespace Tests.DeviceOfTheGame;

public class ConsoleTests : EngineTest
{
    readonly DebugConsole console = new SceneObject("DebugConsole").Add<DebugConsole>();

    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    static void Press(string key)
    {
        Window.Add(new WindowEvent(WindowEventKind.Key, Text: key));
        App.RunFrames(1);
    }

    [Fact]
    public void A_developer_opens_it_types_a_command_and_sees_what_happened()
    {
        var heard = new List<string>();
        console.Add("Blur", (int level, float size) => heard.Add($"{level} {size}"));
        console.Add("Scene", (string name) => heard.Add(name));
        Press("F12");
        Assert.True(console.Visible);
        foreach (string line in new[] { "blur 2 0.5", "Scene \"a b\"", "Blur two 1", "Scene", "Fly" })
        {
            Window.Add(new WindowEvent(WindowEventKind.Text, Text: line));
            Press("Return");
        }
        Assert.Equal(["2 0.5", "a b"], heard);
        EngineLog.Warning("something odd");
        App.RunFrames(2);
        string log = string.Join('\n', console.Log);
        Assert.Contains("\"two\" is no whole number", log);
        Assert.Contains("Scene takes 1 arguments", log);
        Assert.Contains("There is no command \"Fly\"", log);
        Assert.EndsWith("something odd", log);
        string wide = new('山', 200);
        EngineLog.Warning(wide);
        App.RunFrames(2);
        Assert.Equal(wide, string.Concat(console.Log.TakeLast(3)));
        Press("F12");
        Assert.False(console.Visible);
    }

    [Fact]
    public void Three_fingers_open_it_while_that_is_on()
    {
        for (int i = 0; i < 3; i++)
            Window.Add(new WindowEvent(WindowEventKind.TouchBegin, new Vector2(100 * i, 50), i));
        App.RunFrames(10);
        Assert.False(console.Visible);
        App.RunFrames(10);
        Assert.True(console.Visible);
        console.Toggle();
        console.OpensByTouch = false;
        Press("F12");
        Assert.False(console.Visible);
        console.Object.DestroyNow();
        Assert.False(DebugConsole.Exists);
    }
}
