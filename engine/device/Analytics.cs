namespace Engine;

/// <summary>Records what the game tells about its use. Nothing leaves this machine; tests read it.</summary>
public static partial class Analytics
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
}
