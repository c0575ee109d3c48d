using System.Collections.Frozen;

namespace Engine;

/// <summary>
/// Settings that outlive the program, by key. A missing key, or one that holds another type, gives the caller's default.
/// The file is written 1 s after a change and at the end. Only what has changed is put into it, as another window of the same
/// player may have saved something meanwhile.
/// </summary>
public static class Settings
{
    const float Pause = 1;

    static readonly Lock Gate = new();

    /// <summary>The number of the write that is to carry each change.</summary>
    static readonly Dictionary<string, long> Changed = [];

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
            Change(key);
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
        Write(TakeChanges(), ++version);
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
        var changes = TakeChanges();
        long number = ++version;
        App.Form.Workers.Run(() => Write(changes, number));
    }

    internal static void Stop()
    {
        Save();
        Changed.Clear();
        (values, written) = (null, version);
    }

    static void Put(string key, object value)
    {
        if (value.Equals(Values.GetValueOrDefault(key)))
            return;
        Values[key] = value;
        Change(key);
    }

    static void Change(string key)
    {
        Changed[key] = version + 1;
        due ??= Clock.ExactReal + Pause;
    }

    /// <summary>All that no write has carried safely yet; nothing as a value for what was deleted.</summary>
    static Dictionary<string, object?> TakeChanges()
    {
        long safe;
        lock (Gate)
            safe = written;
        foreach (var (key, number) in Changed)
        {
            if (number <= safe)
                Changed.Remove(key);
        }
        return Changed.Keys.ToDictionary(key => key, key => Values.GetValueOrDefault(key));
    }

    static void Write(Dictionary<string, object?> changes, long number)
    {
        lock (Gate)
        {
            // an older state never takes the place of a newer one, which has its changes too
            if (number < written)
                return;
            try
            {
                // what an earlier run has protected stays so, though nobody may have named it in this one yet
                var hidden = new HashSet<string>(secrets);
                var saved = SettingsFile.Read(FilePath, hidden);
                foreach (var (key, value) in changes)
                {
                    saved.Remove(key);
                    if (value != null)
                        saved[key] = value;
                }
                Files.Replace(FilePath, SettingsFile.ToBytes(saved, hidden));
                written = number;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                EngineLog.Error($"The settings could not be saved: {error.Message}");
            }
        }
    }
}
