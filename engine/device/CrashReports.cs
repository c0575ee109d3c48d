namespace Engine;

/// <summary>Writes failures into a file on this machine, for a player who wants to send it to the makers. Nothing is sent.</summary>
public static class CrashReports
{
    const long LargestFile = 1 << 20;

    static readonly Lock Gate = new();
    static string build = "";

    public static bool IsStarted { get; private set; }

    /// <summary>Stands in each report.</summary>
    public static string UserId { get; set; } = "";

    static string FilePath => $"{Folders.Persistent}/crash-reports.txt";

    /// <param name="id">Names the build.</param>
    public static void Start(string id) => (IsStarted, build) = (true, id);

    /// <summary>From now on every failure that nobody deals with is reported.</summary>
    public static void CatchExceptions() =>
        EngineLog.Failed += static (text, error) => Report(error.GetType().Name, text, error.StackTrace ?? "");

    public static void Report(string name, string message, string stack)
    {
        if (!IsStarted)
            return;
        lock (Gate)
        {
            try
            {
                if (new FileInfo(FilePath) is { Exists: true, Length: > LargestFile })
                    File.Move(FilePath, FilePath + ".old", overwrite: true);
                File.AppendAllText(FilePath, $"{Clock.UtcTime:u} build \"{build}\" user \"{UserId}\" {name}: {message}\n{stack}\n\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"A crash report could not be written: {error.Message}");
            }
        }
    }

    internal static void Reset() => (IsStarted, build, UserId) = (false, "", "");
}
