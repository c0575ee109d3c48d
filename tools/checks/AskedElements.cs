namespace Tools;

/// <summary>The children, controllers and transitions that the client looks up by name are in some part of the interface.</summary>
sealed class AskedElements : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var call in content.SearchClient(@"\.(?:Child|ControllerOf|TransitionOf)\(""([^""]+)""").DistinctBy(call => call.Found))
        {
            if (!content.ElementNames.Contains(call.Found))
                found.Add(new SourceMistake(call.File, call.Line, $"no part of the interface has \"{call.Found}\""));
        }
    }
}
