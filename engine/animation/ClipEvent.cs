using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// A marked method that a clip calls with a text when it gets to a time in seconds. Model files keep the events among the
/// extras of the animation.
/// </summary>
public readonly record struct ClipEvent(float Time, string Method, string Text)
{
    public static JsonNode ToExtras(IEnumerable<ClipEvent> events) => new JsonObject
    {
        ["events"] = new JsonArray([.. events.Select(happens =>
            new JsonObject { ["time"] = happens.Time, ["method"] = happens.Method, ["text"] = happens.Text })]),
    };

    public static IEnumerable<ClipEvent> FromExtras(JsonNode? extras) => (extras as JsonObject)?["events"] is not JsonArray events ? [] :
        events.OfType<JsonObject>().Select(happens =>
            new ClipEvent((float?)happens["time"] ?? 0, (string?)happens["method"] ?? "", (string?)happens["text"] ?? ""));
}
