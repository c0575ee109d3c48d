using System.Text.RegularExpressions;

namespace Tools;

/// <summary>Objects carry only tags that the client or a script asks for.</summary>
sealed class ObjectTags : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var asked = content.SearchClient(@"Tag\w* = ""(\w+)""").Select(tag => tag.Found).Append(Camera.MainTag).ToHashSet();
        foreach (var file in content.Objects)
        {
            foreach (Match match in Regex.Matches(file.Text, @"\btag=""?(\w+)"))
            {
                string tag = match.Groups[1].Value;
                if (!asked.Contains(tag) && !content.Scripts.Any(script => Regex.IsMatch(script.Text, $"['\"]{tag}['\"]")))
                    found.Add(new SourceMistake(content.PathOf(file), GameContent.LineOf(file.Text, match.Index), $"nobody asks for the tag \"{tag}\""));
            }
        }
    }
}
