using System.Collections.Frozen;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;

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

    /// <summary>A program that cannot read what it has saved is better told before it begins.</summary>
    internal static void Start()
    {
        try
        {
            _ = Values;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Folders.Stop();
            throw new StartException($"The saved settings cannot be read: {error.Message.TrimEnd('.')}. Make the file readable, or choose another folder with --home.", error);
        }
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

/// <summary>
/// The settings as JSON: whole numbers, numbers with a point, texts, and protected texts as an object with the one name "secret".
/// </summary>
static class SettingsFile
{
    /// <param name="secrets">Gets the keys whose values lie protected in the file.</param>
    public static Dictionary<string, object> Read(string path, HashSet<string>? secrets = null)
    {
        var values = new Dictionary<string, object>();
        if (!File.Exists(path))
            return values;
        try
        {
            using var file = JsonDocument.Parse(File.ReadAllBytes(path));
            foreach (var entry in file.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.Object)
                    secrets?.Add(entry.Name);
                if (ToValue(entry.Value) is { } value)
                    values[entry.Name] = value;
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            string aside = path + ".damaged";
            File.Move(path, aside, overwrite: true);
            EngineLog.Error($"The saved settings cannot be read and start afresh; the old file is {aside}: {error.Message}");
        }
        return values;
    }

    public static byte[] ToBytes(Dictionary<string, object> values, IReadOnlySet<string> secrets)
    {
        var bytes = new MemoryStream();
        using (var json = new Utf8JsonWriter(bytes, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in values.OrderBy(pair => pair.Key, StringComparer.Ordinal))
            {
                json.WritePropertyName(key);
                if (secrets.Contains(key))
                    WriteSecret(json, value);
                else
                    Write(json, value);
            }
            json.WriteEndObject();
        }
        return bytes.ToArray();
    }

    static void Write(Utf8JsonWriter json, object value)
    {
        if (value is int whole)
            json.WriteNumberValue(whole);
        else if (value is float number)
            json.WriteRawValue(ToText(number));
        else
            json.WriteStringValue((string)value);
    }

    static void WriteSecret(Utf8JsonWriter json, object value)
    {
        var plain = new MemoryStream();
        using (var inner = new Utf8JsonWriter(plain))
            Write(inner, value);
        json.WriteStartObject();
        json.WriteString("secret", Secrets.Protect(plain.ToArray()));
        json.WriteEndObject();
    }

    /// <summary>With a point, or it would be read as a whole number.</summary>
    static string ToText(float number)
    {
        if (!float.IsFinite(number))
            return "0.0";
        string text = number.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text;
    }

    static object? ToValue(JsonElement element)
    {
        if (element.ValueKind == JsonValueKind.String)
            return element.GetString();
        if (element.ValueKind == JsonValueKind.Number)
            return element.GetRawText().AsSpan().IndexOfAny('.', 'E', 'e') < 0 && element.TryGetInt32(out int whole) ? (object)whole : element.GetSingle();
        if (element.ValueKind == JsonValueKind.Object && element.TryGetProperty("secret", out var secret)
            && Secrets.Reveal(secret.GetString() ?? "") is { } plain)
        {
            using var inner = JsonDocument.Parse(plain);
            return ToValue(inner.RootElement);
        }
        return null;
    }
}

/// <summary>
/// Protects saved secrets with a key of this machine's user, which lies in a file of its own that nobody else may read:
/// a copy of the settings alone gives nothing away.
/// </summary>
static class Secrets
{
    const int KeyLength = 32, Nonce = 12, Start = 28;

    static string KeyPath => $"{Folders.Persistent}/settings.key";

    public static string Protect(ReadOnlySpan<byte> plain)
    {
        byte[] packed = new byte[Start + plain.Length];
        var all = packed.AsSpan();
        RandomNumberGenerator.Fill(all[..Nonce]);
        using var cipher = new AesGcm(Key(), Start - Nonce);
        cipher.Encrypt(all[..Nonce], plain, all[Start..], all[Nonce..Start]);
        return Convert.ToBase64String(packed);
    }

    /// <summary>Nothing when the text was changed or protected with another key.</summary>
    public static byte[]? Reveal(string text)
    {
        try
        {
            var all = Convert.FromBase64String(text).AsSpan();
            if (all.Length < Start)
                return null;
            byte[] plain = new byte[all.Length - Start];
            using var cipher = new AesGcm(Key(), Start - Nonce);
            cipher.Decrypt(all[..Nonce], all[Start..], all[Nonce..Start], plain);
            return plain;
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            EngineLog.Warning("A protected setting cannot be read and counts as missing");
            return null;
        }
    }

    static byte[] Key()
    {
        if (File.Exists(KeyPath) && File.ReadAllBytes(KeyPath) is { Length: KeyLength } kept)
            return kept;
        byte[] key = RandomNumberGenerator.GetBytes(KeyLength);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(KeyPath, options);
        file.Write(key);
        return key;
    }
}
