namespace Tools;

/// <summary>The skills that fighters have are in their table, and so are those that are seen and heard, with their effects and sounds.</summary>
sealed class SkillNames : Check
{
    public override void Run(GameContent content, List<SourceMistake> found)
    {
        var lines = content.LinesOf(".data").ToList();
        var effects = lines.Where(entry => entry.Line.Kind == "effectDataList").Select(entry => entry.Line.Take("effectName")?.Value).ToHashSet();
        foreach (var (file, line) in lines.Where(entry => entry.Line.Kind is "unitActionDataList" or "mapDataList"))
        {
            foreach (var word in line.Pairs)
            {
                string? mistake = word.Key switch
                {
                    "skillId" when content.Table("SkillNewTemplate") is { } skills && !skills.Rows.ContainsKey(int.TryParse(word.Value, out int id) ? id : 0) =>
                        $"SkillNewTemplate has no skill {word.Value}",
                    "effectName" when !effects.Contains(word.Value) => $"no file has the effect \"{word.Value}\"",
                    "soundName" when content.ReadPacked(AppConst.soundFileName, word.Value + ".wav") == null => $"there is no sound \"{word.Value}\"",
                    _ => null,
                };
                if (mistake != null)
                    found.Add(new SourceMistake(content.PathOf(file), word.Line, mistake));
            }
        }
    }
}
