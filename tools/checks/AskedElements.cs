using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The children, controllers and transitions that the client looks up by name are in some part of the interface.</summary>
sealed class AskedElements : Check
{
    public override bool IsRequired => false;

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var names = content.Sources.In("interface").Where(file => file.Name.EndsWith(".ui", StringComparison.Ordinal))
            .SelectMany(file => Regex.Matches(file.File.Text, @"[\w-]+").Select(word => word.Value)).ToHashSet();
        foreach (var call in content.SearchClient(@"\.(?:Child|ControllerOf|TransitionOf)\(""([^""]+)""").DistinctBy(call => call.Found))
        {
            if (!names.Contains(call.Found))
                found.Add(new SourceMistake(call.File, call.Line, $"no part of the interface has \"{call.Found}\""));
        }
    }
}
