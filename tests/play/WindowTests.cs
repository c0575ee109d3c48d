using Practice;

namespace Tests.Play;

/// <summary>The game in a real window, used with a mouse and a keyboard. It runs in real time, a few seconds in all.</summary>
public sealed class WindowTests : IDisposable
{
    readonly VirtualScreen screen = new(1700, 1000);
    readonly PracticeServer server = new();
    readonly PlayedGame game;
    string window = "";

    public WindowTests() => game = new PlayedGame(change: options =>
    {
        options.Engine.Form = RunForm.Window;
        options.Server = ("localhost", server.PortOf(ServerRole.Login));
    });

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        screen.Dispose();
    }

    [Fact]
    public void The_player_types_clicks_drags_zooms_and_resizes()
    {
        game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        var panel = (UIComponent)PlayedGame.UI("Login/Main")!;
        window = VirtualScreen.Do($"search --onlyvisible --pid {Environment.ProcessId}");
        VirtualScreen.Do($"windowfocus --sync {window}");

        Click(panel.Child("btnEnter")!);
        game.RunUntil(() => PlayedGame.UI("Tip/Main") is { } tip && PlayedGame.TextOf(tip) == "请输入账号", 90);

        var account = (UITextInput)panel.Child("inputAccount")!;
        Click(account);
        game.RunUntil(() => Stage.Current.Focus == account, 60);
        VirtualScreen.Do("type --delay 20 Player-7");
        game.RunUntil(() => account.Text == "Player-7", 90);
        App.Form.Window.Clipboard = "青云";
        VirtualScreen.Do("key End ctrl+v");
        game.RunUntil(() => account.Text == "Player-7青云", 90);

        var (dragged, zoomed) = (Vector2.Zero, 0f);
        Gesture.Service.Add<DragGesture>().Changed += drag => dragged += drag.Moved;
        Gesture.Service.Add<PinchGesture>().Changed += pinch => zoomed += pinch.Change;
        MoveTo(new Vector2(100, 300));
        VirtualScreen.Do("mousedown 1");
        App.RunFrames(3);
        MoveTo(new Vector2(220, 260));
        App.RunFrames(3);
        VirtualScreen.Do("mouseup 1");
        game.RunUntil(() => dragged == new Vector2(120, 40), 60);
        VirtualScreen.Do("click 4 click 4 click 5");
        game.RunUntil(() => zoomed == 0.5f, 60);

        VirtualScreen.Do($"windowsize {window} 1600 800");
        game.RunUntil(() => App.Form.Window.Width == 1600, 90);
        App.RunFrames(2);
        Assert.Equal((1600, 800), (Stage.Current.Root.Width * Stage.Current.Root.ContentScale, Stage.Current.Root.Height * Stage.Current.Root.ContentScale));
        Click(panel.Child("inputPassword")!);
        game.RunUntil(() => Stage.Current.Focus == panel.Child("inputPassword"), 60);
        SavePicture("window");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_player_logs_in()
    {
        game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        var panel = (UIComponent)PlayedGame.UI("Login/Main")!;
        window = VirtualScreen.Do($"search --onlyvisible --pid {Environment.ProcessId}");
        VirtualScreen.Do($"windowfocus --sync {window}");
        Click(panel.Child("inputAccount")!);
        foreach (var (name, key) in new[] { ("inputAccount", "Tab"), ("inputPassword", "Return") })
        {
            var input = (UITextInput)panel.Child(name)!;
            game.RunUntil(() => Stage.Current.Focus == input, 60);
            VirtualScreen.Do("type --delay 20 player");
            game.RunUntil(() => input.Text == "player", 90);
            VirtualScreen.Do($"key {key}");
        }
        game.RunUntil(() => ((UIText)panel.Child("txtState")!).Text.StartsWith("已连接  青云"), 150);
        SavePicture("logged-in");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_developer_opens_the_console_and_loads_nine_boxes()
    {
        game.RunToLogin();
        window = VirtualScreen.Do($"search --onlyvisible --pid {Environment.ProcessId}");
        VirtualScreen.Do($"windowfocus --sync {window}");
        VirtualScreen.Do("key F12");
        game.RunUntil(() => DebugConsole.Current!.Visible, 60);
        foreach (string line in new[] { "ChangeProfilerScene", "OnTestLoadModel", "Fly" })
        {
            VirtualScreen.Do($"type --delay 20 {line}");
            VirtualScreen.Do("key Return");
            game.RunUntil(() => DebugConsole.Current!.Log.Contains("> " + line), 90);
            App.RunFrames(5);
        }
        game.RunUntil(() => World.Objects().Count(thing => thing.Name.StartsWith("r211") && thing.Transform.Parent == null) == 9);
        Assert.Contains("There is no command \"Fly\"", string.Join('\n', DebugConsole.Current!.Log));
        SavePicture("console");
        VirtualScreen.Do("key F12");
        game.RunUntil(() => !DebugConsole.Current.Visible, 60);
        for (int i = 0; i < Stage.Current.Root.Count; i++)
            Stage.Current.Root.At(i).Visible = false;
        App.RunFrames(2);
        SavePicture("boxes");
    }

    /// <summary>Clicks the middle of an element.</summary>
    void Click(UIElement element)
    {
        MoveTo(element.ToRoot(element.Size / 2) * Stage.Current.Root.ContentScale);
        VirtualScreen.Do("click 1");
    }

    /// <param name="place">Pixels from the window's top left corner.</param>
    void MoveTo(Vector2 place) =>
        VirtualScreen.Do($"mousemove --window {window} {(int)place.X} {(int)place.Y}");

    /// <summary>Where people who look after the tests can see what was on the screen.</summary>
    static void SavePicture(string name)
    {
        var picture = new Texture2D(App.Form.Window.Width, App.Form.Window.Height, PixelFormat.Rgb);
        App.Post(() => picture.ReadScreen(new Rect(0, 0, picture.Width, picture.Height), 0, 0));
        App.RunFrames(1);
        Directory.CreateDirectory(Repository.Root + "/build/pictures");
        File.WriteAllBytes($"{Repository.Root}/build/pictures/{name}.png", picture.ToPng());
    }
}
