using System.Globalization;

namespace Client;

/// <summary>Skill ids as the tables and the server write them: numbers with commas between.</summary>
static class SkillList
{
    /// <summary>The text "null" leaves the skills as they are. What is no number is left out.</summary>
    public static int[]? Read(string text, int[]? present)
    {
        if (text == "null")
            return present;
        var ids = new List<int>();
        foreach (var piece in text.AsSpan().Split(','))
        {
            if (text.AsSpan(piece) is not { Length: > 0 } word)
                continue;
            if (int.TryParse(word, NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
                CultureInfo.InvariantCulture, out int id))
                ids.Add(id);
            else
                LogUtil.LogError($"A skill list has an entry that is no number: \"{word}\" in \"{text}\"");
        }
        return [.. ids];
    }
}
