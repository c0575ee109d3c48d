using System.Text.RegularExpressions;

namespace Tools;

/// <summary>No id stands twice in a table: the first of the two rows would be gone without a word.</summary>
sealed class RepeatedRows : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        foreach (var table in content.Scripts.Where(script => script.Path.StartsWith("tables/", StringComparison.Ordinal)))
        {
            foreach (var row in Regex.Matches(table.Text, @"(?m)^  \[(\d+)\] *=").GroupBy(row => row.Groups[1].Value).SelectMany(same => same.Skip(1)))
                found.Add(new SourceMistake(content.PathOf(table), GameContent.LineOf(table.Text, row.Index), $"there is already a row {row.Groups[1].Value}"));
        }
    }
}
