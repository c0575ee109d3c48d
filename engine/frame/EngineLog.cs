namespace Engine;

/// <summary>
/// The engine's own log, callable from any thread. While it is off, uncaught failures still reach standard error, and all
/// errors the developer's console.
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

    /// <summary>Hears the same, and errors and failures even while the log is off.</summary>
    internal static event Action<LogEntry>? Shown;

    public static void Plain(object? text, object? context = null) => Write(LogKind.Plain, text, context);

    public static void Warning(object? text, object? context = null) => Write(LogKind.Warning, text, context);

    /// <param name="quiet">The log stays as it is; only the developer's console shows it.</param>
    public static void Error(object? text, object? context = null, bool quiet = false) => Write(LogKind.Error, text, context, quiet);

    /// <summary>A failure that nobody else deals with: what failed, in words, and the exception.</summary>
    public static void Failure(string what, Exception error, object? context = null)
    {
        string text = $"{Describe(what, context)}: {error.GetType().Name}: {error.Message}";
        lock (Gate)
            Console.Error.WriteLine($"{text}\n{error.StackTrace}");
        Failed?.Invoke(text, error);
        Tell(new LogEntry(text, error.StackTrace ?? "", LogKind.Exception), Enabled);
    }

    /// <summary>Whether entries of a kind carry the place that wrote them.</summary>
    public static void SetTrace(LogKind kind, bool on) => WithTrace[(int)kind] = on;

    internal static void Reset()
    {
        Enabled = true;
        (Received, Failed, Shown) = (null, null, null);
    }

    static void Write(LogKind kind, object? text, object? context, bool quiet = false)
    {
        bool isKept = Enabled && !quiet;
        if (!isKept && kind != LogKind.Error)
            return;
        string trace = isKept && WithTrace[(int)kind] ? Environment.StackTrace : "";
        string line = Describe(text?.ToString() ?? "null", context);
        if (isKept)
        {
            lock (Gate)
                (kind == LogKind.Plain ? Console.Out : Console.Error).WriteLine(line);
        }
        Tell(new LogEntry(line, trace, kind), isKept);
    }

    static void Tell(LogEntry entry, bool isKept)
    {
        try
        {
            if (isKept)
                Received?.Invoke(entry);
            Shown?.Invoke(entry);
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

/// <summary>Calls into code of others: a failure is logged and ends that one call only.</summary>
public static class Guard
{
    public static void Run(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            EngineLog.Failure(what, error);
        }
    }

    public static void Run<T>(string what, Action<T> action, T argument)
    {
        try
        {
            action(argument);
        }
        catch (Exception error)
        {
            EngineLog.Failure(what, error);
        }
    }
}
