namespace Tools;

/// <summary>
/// Which bundle a script lies in. The client works it out from the script's name alone, so a bundle must not be reached
/// from two folders.
/// </summary>
static class ScriptRules
{
    /// <summary>The client opens all of these at its start, also when there is nothing in them.</summary>
    static readonly string[] Always =
        ["lua", "lua.binding", "lua.common", "lua.logic", "lua.net", "lua.protocol", "lua.3rd", "lua.module"];

    static readonly HashSet<string> FirstFiles = ["Main", "events", "eventlib"];

    public static IEnumerable<BundlePlan> Plan(ContentFolder content, PackRules rules, List<SourceMistake> mistakes)
    {
        var bundles = Always.ToDictionary(head => head, head => new BundlePlan(head, rules.FileOf(head)));
        var folders = new Dictionary<string, string>();
        var scripts = content.In("scripts").Concat(content.In("tables").Select(table => (Name: "Tables/" + table.Name, table.File)));
        foreach (var (name, file) in scripts.Where(script => script.Name.EndsWith(".lua", StringComparison.Ordinal)))
        {
            var (head, folder) = PlaceOf(name[..^4]);
            if (!bundles.TryGetValue(head, out var bundle))
                bundles[head] = bundle = new BundlePlan(head, rules.FileOf(head));
            if (folders.TryAdd(head, folder) || folders[head] == folder)
                bundle.Add(Path.GetFileName(name), file);
            else
                mistakes.Add(new SourceMistake($"{content.Root}/{file.Path}", 1, $"the client would look for this in {head}, where {folders[head]} lies"));
        }
        return bundles.Values;
    }

    /// <param name="name">As scripts ask for it: "UI/Bag/BagCtrl".</param>
    public static (string Head, string Folder) PlaceOf(string name)
    {
        string[] parts = name.Split('/');
        string first = parts[0].ToLowerInvariant(), folder = string.Join('/', parts[..^1]);
        return (first, parts.Length) switch
        {
            (_, 1) => (FirstFiles.Contains(name) ? "lua" : "lua.binding", folder),
            ("ui", _) => ("lua." + parts[^2].ToLowerInvariant(), folder),
            ("tables", _) => ("lua." + parts[^1].ToLowerInvariant(), name),
            _ => ("lua." + first, first),
        };
    }
}
