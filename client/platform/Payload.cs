using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>A text from outside that should be an object of named values. What it lacks reads as the empty text.</summary>
sealed class Payload(string? text)
{
    readonly JsonObject? values = Read(text);

    /// <summary>Whether it can be read at all.</summary>
    public bool IsObject => values != null;

    public string this[string key]
    {
        get
        {
            try
            {
                return values?[key] switch
                {
                    null => "",
                    JsonValue value when value.TryGetValue(out string? plain) => plain,
                    var other => other.ToJsonString(),
                };
            }
            catch (InvalidOperationException) // a text with half a letter in it
            {
                return "";
            }
        }
    }

    /// <summary>What is no whole number counts as missing.</summary>
    public int Whole(string key, int missing) =>
        int.TryParse(this[key], NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : missing;

    static JsonObject? Read(string? text)
    {
        try
        {
            var found = string.IsNullOrEmpty(text) ? null : JsonNode.Parse(text) as JsonObject;
            _ = found?.Count; // a name that stands there twice is noticed only now
            return found;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
