namespace Client;

/// <summary>
/// The host's log lines, with the local time in front. Silent unless <see cref="GameConst.bDebugLog"/> is on; only the
/// developer's console always shows errors.
/// </summary>
public static class LogUtil
{
    public static void Log(object? message, object? context = null)
    {
        if (GameConst.bDebugLog)
            EngineLog.Plain(Stamp(message), context);
    }

    public static void LogWarning(object? message, object? context = null)
    {
        if (GameConst.bDebugLog)
            EngineLog.Warning(Stamp(message), context);
    }

    public static void LogError(object? message, object? context = null) => EngineLog.Error(Stamp(message), context, quiet: !GameConst.bDebugLog);

    internal static string Stamp(object? message) => $"[{Clock.LocalTime:HH:mm:ss}] {message}";
}
