namespace Client;

static partial class Util
{
    [LuaBound]
    public static void QuitGame() => App.Quit();

    /// <summary>The game stands still while the connection is being restored.</summary>
    [LuaBound]
    public static void StartReConnecting(bool isReConnect)
    {
        EngineLog.Plain(isReConnect ? "*****StartReConnecting*****Disable*******" : "*****StartReConnecting******");
        Clock.Scale = isReConnect ? 0 : 1;
        MsgEvent.Broadcast(isReConnect ? Event_Name.OnStartReConnecting : Event_Name.OnReConnectingSuccess);
    }

    /// <summary>Ends the game of this player and goes back to the login.</summary>
    [LuaBound]
    public static void ReturnBackLogin()
    {
        MsgEvent.Broadcast(Event_Name.ClearAllData);
        Clock.Scale = 1; // a lost connection holds the game, and some fights run faster
        AppFacade.Instance.GetManager<SceneManager>("SceneManager")?.LoadBuiltInScene("Login", isAdditive: false);
    }

    /// <summary>Saves a part of the screen as a picture. The function gets its path, or the empty text when that failed.</summary>
    [LuaBound]
    public static void ScreenCapture(string fileName, int x, int y, int targetWidth, int targetHeight, int width, int height,
        PixelFormat format, LuaFunction? func) =>
        LuaHelper.GetGameManager()!.StartScreenCapture(fileName, x, y, targetWidth, targetHeight, width, height, format, func);

    /// <summary>Frees what nobody uses any more, in the engine, in the scripts and in the host.</summary>
    [LuaBound]
    public static void ClearMemory()
    {
        Log("清理游戏内存--》开始GC操作----------********");
        Assets.UnloadUnused();
        CollectLuaGC();
        CollectGC();
    }

    /// <summary>Frees memory of the scripts, which holds the frame.</summary>
    [LuaBound]
    public static void CollectLuaGC() => LuaHelper.GetLuaManager()?.LuaGC();

    /// <summary>Frees memory of the host, which holds the frame.</summary>
    [LuaBound]
    public static void CollectGC() => GC.Collect();

    /// <summary>Names the player in such reports.</summary>
    [LuaBound]
    public static void SetCrashReportUserId(string userId)
    {
        if (AppConst.bReleaseMode && CrashReports.IsStarted)
            CrashReports.UserId = userId;
    }

    /// <summary>Writes a failure into the file of reports on this machine.</summary>
    [LuaBound]
    public static void ReportException(string name, string message, string stackTrace)
    {
        if (AppConst.bReleaseMode && CrashReports.IsStarted)
            CrashReports.Report(name, message, stackTrace);
    }

    /// <summary>Nothing for an unknown key.</summary>
    [LuaBound]
    public static SceneObject? DictGetValue(Dictionary<string, SceneObject>? things, string key) => things?.GetValueOrDefault(key);

    /// <summary>Whether the host object behind a script's value was taken from the scripts.</summary>
    [LuaBound]
    public static int IsUserdataBeRemove(LuaCall call) => call.Return(call.IsRemoved(1));

    /// <summary>Takes away what only the start needed: its panel, and the box for its questions.</summary>
    [LuaBound]
    public static void RemoveInitSceneUI()
    {
        World.First<UpdatePanel>()?.Object.DestroyNow();
        World.First<MessageTipPanel>()?.Object.DestroyNow();
    }
}
