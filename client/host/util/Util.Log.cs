namespace Client;

static partial class Util
{
    /// <summary>Only while AppConst.bDebugLog is set.</summary>
    [LuaBound]
    public static void Log(string? message)
    {
        if (AppConst.bDebugLog)
            EngineLog.Plain(LogUtil.Stamp(message));
    }

    /// <summary>Only while AppConst.bDebugLog is set.</summary>
    [LuaBound]
    public static void LogWarning(string? message)
    {
        if (AppConst.bDebugLog)
            EngineLog.Warning(LogUtil.Stamp(message));
    }

    [LuaBound]
    public static void LogError(string? message) => EngineLog.Error(LogUtil.Stamp(message), quiet: !AppConst.bDebugLog);

    /// <summary>Whether notes and warnings are written.</summary>
    [LuaBound]
    public static void EnableDebugLog(bool on)
    {
        EngineLog.Enabled = on;
        AppConst.bDebugLog = on;
    }
}
