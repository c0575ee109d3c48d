namespace Tools;

/// <summary>The objects that the client looks for by name are in the content, unless the engine or the client makes them.</summary>
sealed class AskedObjects : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var made = content.SearchClient(@"new SceneObject\(""([^""]+)""").Select(thing => thing.Found).ToHashSet();
        foreach (var call in content.SearchClient(@"World\.Find\(""([^""]+)""").DistinctBy(call => call.Found))
        {
            if (World.Find(call.Found) == null && !made.Contains(call.Found) && !content.Objects.Any(file => Names(file.Text, call.Found)))
                found.Add(new SourceMistake(call.File, call.Line, $"no scene has the object \"{call.Found}\""));
        }
    }

    static bool Names(string text, string name) => text.Contains($"object {name}") || text.Contains($"object \"{name}\"") || text.Contains($"name={name}");
}
