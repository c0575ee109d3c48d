using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The functions that the client calls by name are in the scripts.</summary>
sealed class ScriptFunctions : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        string all = string.Join('\n', content.Scripts.Select(script => script.Text));
        foreach (var call in content.SearchClient(@"\bCallMethod(?:<\w+>)?\(\s*""([A-Za-z]\w*\.\w+)""").DistinctBy(call => call.Found))
        {
            string name = Regex.Escape(call.Found);
            if (!Regex.IsMatch(all, $@"function\s+{name}\s*\(|\b{name}\s*="))
                found.Add(new SourceMistake(call.File, call.Line, $"no script has the function {call.Found}"));
        }
    }
}
