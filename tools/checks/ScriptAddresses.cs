using System.Text.RegularExpressions;

namespace Tools;

/// <summary>The trees that scripts and tables name are packed, and the icons and panels are in the interface.</summary>
sealed class ScriptAddresses : Check
{
    /// <summary>Not in comments.</summary>
    const string Named = @"(?<!--.*)(?:(['""])(?:(ai_\w+)|([A-Z][A-Za-z0-9]+/[A-Za-z0-9_]+))\1|\.Open\(['""](\w+)['""], *['""](\w+))";

    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var script in content.Scripts)
        {
            foreach (Match text in Regex.Matches(script.Text, Named))
            {
                string tree = text.Groups[2].Value, address = text.Groups[4].Success ? $"{text.Groups[4]}/{text.Groups[5]}" : text.Groups[3].Value;
                string? mistake = tree != "" ? content.Bundles.IsContainHeadName(AppConst.aiConfigFileName + tree) ? null : $"no tree \"{tree}\" is packed"
                    : content.HasAddress(address) || content.Bundles.IsContainHeadName(address) ? null : $"the interface has no \"{address}\"";
                if (mistake != null)
                    found.Add(new SourceMistake(content.PathOf(script), GameContent.LineOf(script.Text, text.Index), mistake));
            }
        }
    }
}
