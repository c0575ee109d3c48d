namespace Tools;

/// <summary>The client has what trees call by name. A disciple whose tree does not tell of its end would go on with one thing for ever.</summary>
sealed class TreeMessages : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var known = content.SearchClient(@"\bvoid (\w+)\(").Select(method => method.Found).ToHashSet();
        found.AddRange(from entry in content.LinesOf(".tree")
                       from word in entry.Line.Pairs
                       where word.Key == "messageName" && !known.Contains(word.Value)
                       select new SourceMistake(content.PathOf(entry.File), word.Line, $"the client has no \"{word.Value}\""));
    }
}
