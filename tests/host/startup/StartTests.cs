using Engine.Headless;

namespace Tests.Startup;

public class StartTests
{
    sealed class Witness : View
    {
        public readonly List<string> Steps = [];

        public override void OnMessage(Message message) => Steps.Add((string)message.Body!);
    }

    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    static void Click(string button) =>
        ((UIButton)InternalUtil.GetAssignChildrens((UIComponent)PlayedGame.UI("BoxTip/Main")!, child => child.Name == button, false)[0]).FireClick();

    static object? Script(string chunk) => LuaHelper.GetLuaManager()!.Lua!.Run(chunk)?[0];

    [Fact]
    public void The_game_comes_up_from_splash_to_login_in_six_steps()
    {
        using var game = new PlayedGame();
        game.RunUntil(() => AppFacade.Instance.IsInit);
        Assert.NotNull(PlayedGame.UI("SplashScreen/Main"));
        var witness = new SceneObject("witness").Add<Witness>();
        AppFacade.Instance.RegisterView(witness, ["UPDATE_INIT_CONFIG"]);
        game.RunToLogin();
        Assert.Equal(["0;6", "1;6", "2;6", "3;6", "4;6", "5;6", "6;6"], witness.Steps);
        Assert.Null(PlayedGame.UI("SplashScreen/Main"));
        App.RunFrames(30);
        Assert.NotNull(PlayedGame.UI("Login/Main"));
        Assert.Empty(game.Errors);
        Assert.False(Directory.Exists(game.Home + "/phone"));
    }

    [Fact]
    public void Without_a_network_the_player_is_asked_until_there_is_one()
    {
        using var game = new PlayedGame(change: options => options.Engine.Network = "none");
        game.RunUntil(() => PlayedGame.Box?.Contains("无法连接网络") == true);
        Click("btnSure");
        App.RunFrames(1);
        Assert.Contains("无法连接网络", PlayedGame.Box);
        Device.Network = Reach.Local;
        Click("btnSure");
        game.RunToLogin();
        Assert.Null(PlayedGame.Box);
    }

    /// <summary>The game as it comes with the program, but for one file.</summary>
    static string PackagedWithout(string name)
    {
        string broken = Directory.CreateTempSubdirectory("packaged-").FullName;
        Directory.CreateDirectory(broken + "/AssetBundles");
        foreach (string file in Directory.GetFiles(PlayedGame.Packaged, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(name)))
            File.CreateSymbolicLink(broken + file[PlayedGame.Packaged.Length..], file);
        return broken;
    }

    [Fact]
    public void A_start_that_fails_says_so_and_can_be_left()
    {
        string broken = PackagedWithout("lua.logic.ab");
        using (var game = new PlayedGame(change: options => options.Engine.Packaged = broken))
        {
            game.RunUntil(() => PlayedGame.Box?.Contains("启动失败") == true);
            Assert.False(GameManager.initialize);
            Click("btnSure");
            Assert.True(App.IsQuitting);
        }
        Directory.Delete(broken, recursive: true);
    }

    [Fact]
    public void What_is_missing_is_told_once()
    {
        string broken = PackagedWithout("lua.3rd.ab");
        using (var game = new PlayedGame(change: options => options.Engine.Packaged = broken))
        {
            game.RunUntil(() => PlayedGame.Box?.Contains("lua.3rd.ab") == true);
            Click("btnCancle");
            App.RunFrames(30);
            Assert.Null(PlayedGame.Box);
        }
        Directory.Delete(broken, recursive: true);
    }

    [Fact]
    public void Scripts_that_a_phone_has_downloaded_damaged_are_fetched_again()
    {
        string home = Directory.CreateTempSubdirectory("home-").FullName, cached = Practice.Revision.CacheOf(home) + "lua.logic.ab";
        using var revision = new Practice.Revision(PlayedGame.Packaged);
        revision.Publish("1.0.1");
        Directory.CreateDirectory(Path.GetDirectoryName(cached)!);
        File.WriteAllText(cached, "damaged");
        using (var game = PlayedGame.OnPhone(revision.Server, home))
        {
            game.RunUntil(() => PlayedGame.Box?.Contains("启动失败") == true);
            Click("btnSure");
            Assert.Contains("修复完毕", PlayedGame.Box);
        }
        using (var game = PlayedGame.OnPhone(revision.Server, home))
            game.RunToLogin();
        Directory.Delete(home, recursive: true);
    }

    [Fact]
    public void A_phone_slows_down_in_the_background_and_tells_the_scripts()
    {
        using var revision = new Practice.Revision(PlayedGame.Packaged);
        revision.Publish("1.0.1");
        using var game = PlayedGame.OnPhone(revision.Server);
        game.RunToLogin();
        Script("story = '' for _, n in ipairs { 'OnApplicationFocus', 'OnApplicationPause', 'OnApplicationQuit' } do "
            + "Game[n] = function(on) story = story .. n:sub(14) .. tostring(on) .. ' ' end end");
        foreach (var (kind, rate) in new[] { (WindowEventKind.NoFocus, 1), (WindowEventKind.Focus, 30), (WindowEventKind.Pause, 1), (WindowEventKind.Resume, 30) })
        {
            Window.Add(new WindowEvent(kind));
            App.RunFrames(1);
            Assert.Equal(rate, App.FrameRate);
        }
        Assert.Equal("Focusfalse Focustrue Pausetrue Pausefalse ", Script("return story"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_logout_comes_back_to_the_login_without_a_second_start()
    {
        using var game = new PlayedGame();
        game.RunToLogin();
        App.RunFrames(10);
        var manager = game.Manager;
        Util.ReturnBackLogin();
        App.RunFrames(30);
        Assert.Same(manager, World.Find("GameManager")!.Get<GameManager>());
        Assert.Equal("Login", Scenes.Active.Name);
        Assert.NotNull(Camera.Main);
        Assert.True(GameManager.initialize);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Old_bundles_in_the_cache_of_a_desktop_go_when_the_packaged_content_is_another()
    {
        string home = Directory.CreateTempSubdirectory("home-").FullName, cached = home + "/vrek/AssetBundles/ui.login.ab";
        using (new PlayedGame(home))
        {
        }
        Directory.CreateDirectory(Path.GetDirectoryName(cached)!);
        File.WriteAllText(cached, "old");
        using (new PlayedGame(home))
            Assert.True(File.Exists(cached));
        using (new PlayedGame(home))
            Settings.Set("packaged-content", "another");
        using (new PlayedGame(home))
            Assert.False(File.Exists(cached));
        Directory.Delete(home, recursive: true);
    }
}
