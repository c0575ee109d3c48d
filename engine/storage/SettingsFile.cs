using System.Globalization;
using System.Text.Json;

namespace Engine;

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
