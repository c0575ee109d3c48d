using System.Collections.Frozen;

namespace Engine;

/// <summary>
/// Settings that outlive the program, by key. A missing key, or one that holds another type, gives the caller's default.
/// The file is written 1 s after a change and at the end.
/// </summary>
public static class Settings
{
    const float Pause = 1;

    static readonly Lock Gate = new();
    static Dictionary<string, object>? values;
    static FrozenSet<string> secrets = [];
    static double? due;
    static long version, written;

    static Dictionary<string, object> Values => values ??= SettingsFile.Read(FilePath);

    static string FilePath => $"{Folders.Persistent}/settings.json";

    /// <summary>Keys whose values lie protected in the file and never reach a log, from now on and for as long as the process lives.</summary>
    public static void Protect(params IEnumerable<string> keys) => secrets = secrets.Concat(keys).ToFrozenSet();

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int Get(string key, int missing) => Values.GetValueOrDefault(key) is int value ? value : missing;

    public static float Get(string key, float missing) => Values.GetValueOrDefault(key) is float value ? value : missing;

    public static string Get(string key, string missing) => Values.GetValueOrDefault(key) as string ?? missing;

    public static void Set(string key, int value) => Put(key, value);

    public static void Set(string key, float value) => Put(key, value);

    public static void Set(string key, string value) => Put(key, value);

    public static void Delete(string key)
    {
        if (Values.Remove(key))
            Change();
    }

    /// <summary>Writes what has changed, now.</summary>
    public static void Save()
    {
        lock (Gate)
        {
            // what another thread was to write may not have been written yet
            if (due == null && written == version)
                return;
        }
        due = null;
        Write(SettingsFile.ToBytes(Values, secrets), ++version);
    }

    /// <summary>The end of a frame: writes on another thread when it is time.</summary>
    internal static void Step()
    {
        if (due != null && Clock.ExactReal >= due)
            WriteInBackground();
    }

    static void WriteInBackground()
    {
        due = null;
        byte[] bytes = SettingsFile.ToBytes(Values, secrets);
        long number = ++version;
        App.Form.Workers.Run(() => Write(bytes, number));
    }

    internal static void Stop()
    {
        Save();
        values = null;
    }

    static void Put(string key, object value)
    {
        if (value.Equals(Values.GetValueOrDefault(key)))
            return;
        Values[key] = value;
        Change();
    }

    static void Change() => due ??= Clock.ExactReal + Pause;

    static void Write(byte[] bytes, long number)
    {
        lock (Gate)
        {
            // an older state never takes the place of a newer one
            if (number < written)
                return;
            written = number;
            try
            {
                Files.Replace(FilePath, bytes);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                EngineLog.Error($"The settings could not be saved: {error.Message}");
            }
        }
    }
}
