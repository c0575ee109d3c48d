namespace Client;

static partial class Util
{
    [LuaBound]
    public static void Log(string? message)
    {
        if (AppConst.bDebugLog)
            EngineLog.Plain(LogUtil.Stamp(message));
    }

    [LuaBound]
    public static void LogWarning(string? message)
    {
        if (AppConst.bDebugLog)
            EngineLog.Warning(LogUtil.Stamp(message));
    }

    [LuaBound]
    public static void LogError(string? message) => EngineLog.Error(LogUtil.Stamp(message), quiet: !AppConst.bDebugLog);

    [LuaBound]
    public static void EnableDebugLog(bool on)
    {
        EngineLog.Enabled = on;
        AppConst.bDebugLog = on;
    }
}
