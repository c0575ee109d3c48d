using System.Text.RegularExpressions;

namespace Tools;

/// <summary>Scripts wait for events that some script sends, and for messages of the protocol; they send no others.</summary>
sealed class ScriptMessages : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var events = Find(content, @"\bEvents\.Send\(\s*['""](\w+)").Select(sent => sent.Name).ToHashSet();
        foreach (var (script, line, name) in Find(content, @"\bEvents\.Add\(\s*['""](\w+)").Where(awaited => !events.Contains(awaited.Name)))
            found.Add(new SourceMistake(content.PathOf(script), line, $"no script sends the event \"{name}\""));
        string messages = content.Sources.Find("scripts/Protocol/Messages.lua")?.Text ?? "";
        foreach (var (script, line, name) in Find(content, @"\bNetwork\.(?:On|Send|SendCommon)\(\s*['""](\w+)"))
        {
            if (!Regex.IsMatch(messages, $@"(?m)^\s*{name} = \{{"))
                found.Add(new SourceMistake(content.PathOf(script), line, $"Protocol/Messages.lua has no message \"{name}\""));
        }
    }

    static IEnumerable<(SourceFile Script, int Line, string Name)> Find(GameContent content, string pattern) =>
        from script in content.Scripts
        from Match match in Regex.Matches(script.Text, pattern)
        select (script, GameContent.LineOf(script.Text, match.Index), match.Groups[1].Value);
}
