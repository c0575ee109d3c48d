namespace Engine;

/// <summary>
/// The engine's own log, callable from any thread. While it is off nobody hears of anything but uncaught failures,
/// which always reach standard error.
/// </summary>
public static class EngineLog
{
    static readonly bool[] WithTrace = [true, true, false, false, true];
    static readonly Lock Gate = new();

    public static bool Enabled { get; set; } = true;

    /// <summary>Hears every failure that nobody else deals with, whether the log is on or off.</summary>
    internal static event Action<string, Exception>? Failed;

    /// <summary>Hears every entry, on the thread that wrote it.</summary>
    public static event Action<LogEntry>? Received;

    public static void Plain(object? text, object? context = null) => Write(LogKind.Plain, text, context);

    public static void Warning(object? text, object? context = null) => Write(LogKind.Warning, text, context);

    public static void Error(object? text, object? context = null) => Write(LogKind.Error, text, context);

    /// <summary>A failure that nobody else deals with: what failed, in words, and the exception.</summary>
    public static void Failure(string what, Exception error, object? context = null)
    {
        string text = $"{Describe(what, context)}: {error.GetType().Name}: {error.Message}";
        lock (Gate)
            Console.Error.WriteLine($"{text}\n{error.StackTrace}");
        Failed?.Invoke(text, error);
        if (Enabled)
            Tell(new LogEntry(text, error.StackTrace ?? "", LogKind.Exception));
    }

    /// <summary>Whether entries of a kind carry the place that wrote them.</summary>
    public static void SetTrace(LogKind kind, bool on) => WithTrace[(int)kind] = on;

    internal static void Reset()
    {
        Enabled = true;
        (Received, Failed) = (null, null);
    }

    static void Write(LogKind kind, object? text, object? context)
    {
        if (!Enabled)
            return;
        string trace = WithTrace[(int)kind] ? Environment.StackTrace : "";
        string line = Describe(text?.ToString() ?? "null", context);
        lock (Gate)
            (kind == LogKind.Plain ? Console.Out : Console.Error).WriteLine(line);
        Tell(new LogEntry(line, trace, kind));
    }

    static void Tell(LogEntry entry)
    {
        try
        {
            Received?.Invoke(entry);
        }
        catch (Exception error)
        {
            lock (Gate)
                Console.Error.WriteLine($"A listener of the log failed: {error}");
        }
    }

    static string Describe(string text, object? context) => context == null ? text : $"{text} ({context})";
}

public readonly record struct LogEntry(string Text, string StackTrace, LogKind Kind);

public enum LogKind { Error, Assert, Warning, Plain, Exception }
