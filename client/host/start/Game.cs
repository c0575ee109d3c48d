using System.Security.Cryptography;

namespace Client;

// How the game starts:
//  1. Program reads the options. Game.Start starts the engine and opens the scene "Launch" of content/builtin.
//  2. LaunchSplashScreens, in that scene, shows the splash while the scene "Login" loads behind it.
//  3. Main, in that one, lets StartUpCommand add the managers, which stay until the program ends.
//  4. GameManager.Init, when splash and update panel are both ready: it makes the Lua state, updates the content of a phone
//     (host/update) and opens the resources.
//  5. GameManager.StartScripts runs the first scripts, a step a frame, and calls "Game.OnInitOK" in
//     content/scripts/Logic/Game.lua, which opens the login panel.

/// <summary>The whole game on a started engine, up to its first scene.</summary>
public static class Game
{
    const string FirstScene = "Launch", QualityKey = "vrek_QualityLevel", PackagedKey = "packaged-content";

    public static void Start(GameOptions options)
    {
        ContentTypes.Add(typeof(Game).Assembly);
        App.Start(options.Engine);
        if (!Scenes.CanLoad(FirstScene))
        {
            string folder = Folders.Packaged;
            App.Stop();
            throw new StartException(File.Exists($"{folder}/{Assets.BuiltInFile}")
                ? $"The game in {folder} is damaged. Install it again."
                : $"There is no game in {folder}. ./run packs the content and starts it.");
        }
        if (options.Server is { } server)
            (AppConst.SocketAddress, AppConst.SocketPort) = server;
        if (options.UpdateServer is { } updates)
            AppConst.SetWebUrl(updates + "OBT/");
        // a phone is graded, see MobileHelper
        if (options.Engine.Quality != null || !Device.IsPhone && !Settings.Has(QualityKey))
            Settings.Set(QualityKey, Device.SuggestedQuality);
        if (!Device.IsPhone)
            DropOldCache();
        Scenes.Load(FirstScene);
    }

    /// <summary>
    /// Bundles in the cache folder go before the packaged ones. On a phone an update keeps them current; elsewhere nothing does,
    /// so they must not outlive the content they came with.
    /// </summary>
    static void DropOldCache()
    {
        string cache = $"{Folders.Persistent}/{AppConst.AppName}/{ABPathResolver.ABSaveDirName}";
        Files.RemoveLeftovers(cache);
        string list = $"{GameUtil.AppContentPath}files.txt";
        string current = File.Exists(list) ? Convert.ToHexString(MD5.HashData(File.ReadAllBytes(list))) : "";
        if (Settings.Get(PackagedKey, "") == current)
            return;
        Files.DeleteFolder(cache);
        Settings.Set(PackagedKey, current);
    }
}
