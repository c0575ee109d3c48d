using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The same for the scripts: what they look up by name is in some part of the interface.</summary>
sealed class ScriptElements : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var script in content.Scripts)
        {
            foreach (Match call in Regex.Matches(script.Text, @":(?:Child|ControllerOf|TransitionOf)\s*\(?\s*['""]([^'""]+)"))
            {
                string name = call.Groups[1].Value;
                if (!content.ElementNames.Contains(name))
                    found.Add(new SourceMistake(content.PathOf(script), GameContent.LineOf(script.Text, call.Index), $"no part of the interface has \"{name}\""));
            }
        }
    }
}
