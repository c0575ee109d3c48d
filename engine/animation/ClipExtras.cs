using System.Text.Json.Nodes;

namespace Engine;

/// <summary>What a model file says about a clip beside its movements: it stands among the extras of the animation.</summary>
/// <param name="Pace">See <see cref="Clip.Pace"/>.</param>
public sealed record ClipExtras(ClipEvent[] Events, float Pace = 0)
{
    public JsonNode ToJson() => new JsonObject
    {
        ["pace"] = Pace,
        ["events"] = new JsonArray([.. Events.Select(happens =>
            new JsonObject { ["time"] = happens.Time, ["method"] = happens.Method, ["text"] = happens.Text })]),
    };

    public static ClipExtras From(JsonNode? extras)
    {
        var said = extras as JsonObject;
        return new ClipExtras([.. (said?["events"] as JsonArray ?? []).OfType<JsonObject>().Select(happens =>
            new ClipEvent((float?)happens["time"] ?? 0, (string?)happens["method"] ?? "", (string?)happens["text"] ?? ""))], (float?)said?["pace"] ?? 0);
    }
}
