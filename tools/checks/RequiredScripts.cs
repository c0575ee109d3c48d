using System.Text.RegularExpressions;

namespace Tools;

/// <summary>What a script requires is there.</summary>
sealed partial class RequiredScripts : Check
{
    /// <summary>Libraries that come with the program.</summary>
    static readonly HashSet<string> Libraries = ["cjson", "cjson.safe", "lpeg", "socket", "socket.core", "pb", "struct", "bit", "ffi", "jit"];

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var script in content.Scripts)
        {
            foreach (Match match in Wanted().Matches(script.Text))
            {
                string name = match.Groups[1].Value, path = name.Replace('.', '/');
                string file = path.StartsWith("Tables/", StringComparison.Ordinal) ? "tables" + path[6..] : "scripts/" + path;
                if (!Libraries.Contains(name) && content.Sources.Find(file + ".lua") == null && path != "Protocol/Records")
                    found.Add(new SourceMistake(content.PathOf(script), GameContent.LineOf(script.Text, match.Index), $"there is no script \"{name}\""));
            }
        }
    }

    // a name that is put together is known only when the script runs
    [GeneratedRegex(@"\brequire\s*\(?\s*['""]([\w./]+)['""](?!\s*\.\.)")]
    private static partial Regex Wanted();
}
