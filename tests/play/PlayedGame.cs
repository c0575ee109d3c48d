using Client;
using Practice;

namespace Tests;

/// <summary>
/// The one way to start the whole game in a test: the real program with its real content, without drawing, on a fixed clock
/// and seed. Servers that it needs run in this process, on free ports.
/// </summary>
public sealed class PlayedGame : IDisposable
{
    readonly bool ownsHome;

    /// <param name="home">The folder of saved files, for a game that is started again; else an empty one.</param>
    /// <param name="change">Changes the options.</param>
    public PlayedGame(string? home = null, Action<GameOptions>? change = null)
    {
        ownsHome = home == null;
        Home = home ?? Directory.CreateTempSubdirectory("home-").FullName;
        var options = new GameOptions();
        (options.Engine.Form, options.Engine.Home, options.Engine.Packaged, options.Engine.KeepLog) = (RunForm.Headless, Home, Packaged, true);
        change?.Invoke(options);
        App.Stop(); // a test that has failed in its constructor leaves its game running
        Game.Start(options);
        EngineLog.Shown += Hear; // also the errors that the game itself keeps quiet about
    }

    /// <summary>A phone that asks this update server.</summary>
    public static PlayedGame OnPhone(UpdateService updates, string? home = null) => new(home, options =>
    {
        options.Engine.IsPhone = true;
        options.UpdateServer = updates.Address;
    });

    /// <summary>The packed content, as players get it.</summary>
    public static string Packaged => PackedContent.Folder;

    public string Home { get; }

    /// <summary>Errors and failures of the log.</summary>
    public List<string> Errors { get; } = [];

    public GameManager Manager => LuaHelper.GetGameManager()!;

    /// <summary>What the message box says, if one is open.</summary>
    public static string? Box => MessageTipPanel.IsActive() ? TextOf(UI("BoxTip/Main")!) : null;

    /// <summary>An element on the screen by the address of what it was made from.</summary>
    public static UIElement? UI(string address) =>
        InternalUtil.GetAssignChildrens(Stage.Current.Root, element => element.Address == address, false).LastOrDefault(element => element.Visible);

    /// <summary>All texts below an element.</summary>
    public static string TextOf(UIElement element) =>
        string.Join('\n', InternalUtil.GetAssignChildrens(element as UIComponent, below => below is UIText, false).Select(text => ((UIText)text).Text));

    /// <summary>Runs until something holds, and tells what was on the screen when it never did.</summary>
    public void RunUntil(Func<bool> condition, int mostFrames = 600)
    {
        if (!App.RunUntil(condition, mostFrames))
            Assert.Fail($"Nothing happened within {mostFrames} frames. The screen says:\n{TextOf(Stage.Current.Root)}\nThe log:\n{string.Join('\n', Errors)}");
    }

    /// <summary>Through splash, update and start of the scripts, up to their first panel.</summary>
    public void RunToLogin() => RunUntil(() => GameManager.initialize);

    public void Dispose()
    {
        App.Stop();
        if (ownsHome)
            Directory.Delete(Home, recursive: true);
    }

    void Hear(LogEntry entry)
    {
        if (entry.Kind is LogKind.Error or LogKind.Exception)
            Errors.Add(entry.Text);
    }
}
