using System.Text.RegularExpressions;

namespace Tools;

/// <summary>"bundles.txt" leaves nothing out and uses names that the client knows: the game would just miss what is wrong here.</summary>
sealed class PackedFiles : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var sources = content.Sources;
        var rules = PackRules.Read(sources, []);
        var bundles = rules.Plan(sources).Append(rules.PlanBuiltIn(sources)).Concat(ScriptRules.Plan(sources, rules, [])).ToList();
        var packed = bundles.SelectMany(bundle => bundle.Sources).Select(source => source.File.Path).ToHashSet();
        foreach (var file in sources.All.Where(file => !packed.Contains(file.Path) && !IsForAuthors(file.Path)))
            found.Add(new SourceMistake(content.PathOf(file), 1, $"no line of {PackRules.FileName} packs this file"));
        foreach (var (head, line) in rules.Heads.Where(rule => !content.SearchClient($"(\"{Regex.Escape(rule.Head)})").Any()))
            found.Add(new SourceMistake($"{sources.Root}/{PackRules.FileName}", line, $"the client knows no bundles \"{head}…\""));
        foreach (var (head, line) in rules.Named.Where(named => !bundles.Exists(bundle => bundle.Head.Equals(named.Head, StringComparison.OrdinalIgnoreCase))))
            found.Add(new SourceMistake($"{sources.Root}/{PackRules.FileName}", line, $"there is no bundle \"{head}\""));
    }

    static bool IsForAuthors(string path) => path is PackRules.FileName or TableFields.FileName || path.EndsWith(".md", StringComparison.Ordinal);
}
