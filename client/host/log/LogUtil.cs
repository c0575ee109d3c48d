using System.Runtime.CompilerServices;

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

    public static void Log(Line line) => Log(line.Take());

    public static void LogWarning(Line line) => LogWarning(line.Take());

    internal static string Stamp(object? message) => $"[{Clock.LocalTime:HH:mm:ss}] {message}";

    /// <summary>What stands between $"…" is not even put together while nobody reads it: fights log a lot.</summary>
    [InterpolatedStringHandler]
    public ref struct Line
    {
        DefaultInterpolatedStringHandler text;

        public Line(int literalLength, int formattedCount, out bool isRead)
        {
            isRead = GameConst.bDebugLog;
            text = isRead ? new DefaultInterpolatedStringHandler(literalLength, formattedCount) : default;
        }

        public void AppendLiteral(string part) => text.AppendLiteral(part);

        public void AppendFormatted<T>(T value, string? format = null) => text.AppendFormatted(value, format);

        public void AppendFormatted(ReadOnlySpan<char> part) => text.AppendFormatted(part);

        internal string? Take() => GameConst.bDebugLog ? text.ToStringAndClear() : null;
    }
}
