using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The layers that the client names have numbers.</summary>
sealed class AskedLayers : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        string layers = content.Sources.Find("builtin/layers.txt")?.Text ?? "";
        foreach (var call in content.SearchClient(@"Layers\.(?:Number|Mask)\(""([^""]+)""").DistinctBy(call => call.Found))
        {
            if (!Regex.IsMatch(layers, $@"\blayer {call.Found} "))
                found.Add(new SourceMistake(call.File, call.Line, $"builtin/layers.txt has no layer \"{call.Found}\""));
        }
    }
}
