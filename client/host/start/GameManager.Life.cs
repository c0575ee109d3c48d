namespace Client;

// The application's life, told to the scripts.
public sealed partial class GameManager
{
    protected override void OnDestroyed()
    {
        App.Focus -= OnFocus;
        App.Pause -= OnPause;
        App.Quitting -= OnQuit;
        base.OnDestroyed();
        NetManager?.Unload();
        LuaManager?.Close();
        Util.Log("~GameManager was destroyed");
    }

    void FollowLife()
    {
        App.Focus += OnFocus;
        App.Pause += OnPause;
        App.Quitting += OnQuit;
    }

    void OnFocus(bool isFocused)
    {
        if (initialize && Device.IsPhone)
            Slow(!isFocused, "Game.OnApplicationFocus", isFocused);
    }

    void OnPause(bool isPaused)
    {
        if (Device.IsPhone)
            Slow(isPaused, "Game.OnApplicationPause", isPaused);
    }

    void Slow(bool isIdle, string function, bool argument)
    {
        App.FrameRate = isIdle ? IdleFrameRate : FullFrameRate;
        if (LuaManager.isInitEnv)
            Util.CallMethod(function, argument);
    }

    void OnQuit()
    {
        if (LuaManager.isInitEnv)
            Util.CallMethod("Game.OnApplicationQuit");
        if (GameConst.bDebugLog)
            GameLogMgr.Instance.StopAsyncWriteLog();
    }
}
