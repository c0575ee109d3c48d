using System.Globalization;

namespace Engine;

// What a phone would send to its makers. Here all of it stays on the machine.

/// <summary>Records what the game tells about its use. Nothing leaves this machine; tests read it.</summary>
public static class Analytics
{
    public sealed record Event(string Name, IReadOnlyDictionary<string, object?> Properties, DateTime Time);

    const int Most = 1000;
    const string Duration = "duration", IdKey = "analytics-id";

    static readonly Queue<Event> Recorded = [];
    static readonly Dictionary<string, object?> Common = [];
    static readonly Dictionary<string, double> Timers = [];
    static TimeSpan clockError;

    /// <summary>The last ones, oldest first.</summary>
    public static IReadOnlyCollection<Event> Events => Recorded;

    /// <summary>Go with every event.</summary>
    public static IReadOnlyDictionary<string, object?> Properties => Common;

    /// <summary>While it is off, or the player has opted out, events are lost.</summary>
    public static bool Enabled { get; set; } = true;

    public static bool HasOptedOut { get; private set; }

    /// <summary>Start, end, crash and installation are recorded by themselves, one bit for each; a desktop has none of them to tell.</summary>
    public static int AutomaticEvents { get; set; }

    /// <summary>Who uses this installation, as long as nobody is logged in.</summary>
    public static string InstallationId
    {
        get => Settings.Get(IdKey, "") is { Length: > 0 } id ? id : Device.UniqueId;
        set => Settings.Set(IdKey, value);
    }

    public static string Account { get; private set; } = "";

    /// <param name="time">Now, when none is given.</param>
    public static void Track(string name, IReadOnlyDictionary<string, object?>? properties = null, DateTime? time = null)
    {
        if (!Enabled || HasOptedOut)
            return;
        var all = new Dictionary<string, object?>(Common);
        foreach (var (key, value) in properties ?? new Dictionary<string, object?>())
            all[key] = value;
        if (Timers.Remove(name, out double begun))
            all[Duration] = Clock.ExactReal - begun;
        if (Recorded.Count == Most)
            Recorded.Dequeue();
        Recorded.Enqueue(new Event(name, all, time ?? Clock.UtcTime + clockError));
    }

    /// <summary>The next event of this name carries the seconds since now.</summary>
    public static void StartTimer(string name) => Timers[name] = Clock.ExactReal;

    public static void SetProperties(IReadOnlyDictionary<string, object?> properties)
    {
        foreach (var (name, value) in properties)
            Common[name] = value;
    }

    public static void UnsetProperty(string name) => Common.Remove(name);

    public static void ClearProperties() => Common.Clear();

    public static void LogIn(string account) => Account = account;

    public static void LogOut() => Account = "";

    /// <param name="serverTime">Milliseconds since 1970.</param>
    public static void Calibrate(long serverTime) => clockError = DateTimeOffset.FromUnixTimeMilliseconds(serverTime).UtcDateTime - Clock.UtcTime;

    public static void OptIn() => HasOptedOut = false;

    public static void OptOut(bool deletesUser)
    {
        HasOptedOut = true;
        if (deletesUser)
            DeleteUser();
    }

    internal static void Reset()
    {
        Recorded.Clear();
        Common.Clear();
        Timers.Clear();
        About.Clear();
        (Enabled, HasOptedOut, AutomaticEvents, Account, clockError) = (true, false, 0, "", TimeSpan.Zero);
    }

    static readonly Dictionary<string, object?> About = [];

    /// <summary>What is known about the player.</summary>
    public static IReadOnlyDictionary<string, object?> User => About;

    public static void SetUser(IReadOnlyDictionary<string, object?> properties) => Change(properties, (_, value) => value);

    /// <summary>Sets what has no value yet.</summary>
    public static void SetUserOnce(IReadOnlyDictionary<string, object?> properties) => Change(properties, (before, value) => before ?? value);

    /// <summary>Adds numbers; something else counts as 0.</summary>
    public static void AddToUser(IReadOnlyDictionary<string, object?> properties) =>
        Change(properties, (before, value) => NumberOf(before) + NumberOf(value));

    /// <summary>Appends to lists.</summary>
    public static void AppendToUser(IReadOnlyDictionary<string, object?> properties) => Change(properties, (before, value) =>
        new List<object?>([.. before as IEnumerable<object?> ?? [], .. value as IEnumerable<object?> ?? [value]]));

    public static void UnsetUser(string name) => About.Remove(name);

    public static void DeleteUser() => About.Clear();

    static void Change(IReadOnlyDictionary<string, object?> properties, Func<object?, object?, object?> change)
    {
        if (HasOptedOut)
            return;
        foreach (var (name, value) in properties)
            About[name] = change(About.GetValueOrDefault(name), value);
    }

    static double NumberOf(object? value) => value is IConvertible and not string ? Convert.ToDouble(value, CultureInfo.InvariantCulture) : 0;
}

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
