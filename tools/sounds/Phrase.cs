namespace Tools;

/// <summary>Reads notes in numbers, as they are sung: "5 6 1' -".</summary>
static class Phrase
{
    /// <summary>Half tones above the first step.</summary>
    static readonly int[] Scale = [0, 2, 4, 5, 7, 9, 11];

    /// <summary>Notes with their start and length in steps, and the number of steps in all.</summary>
    public static (List<(float Start, float Length, float Pitch)> Notes, float Steps) Read(string text, int line, SourceValues values)
    {
        var notes = new List<(float Start, float Length, float Pitch)>();
        float at = 0;
        foreach (string bar in text.Split('|'))
            at = ReadSteps(bar, at, 1, notes, line, values);
        return (notes, at);
    }

    static float ReadSteps(string text, float at, float length, List<(float Start, float Length, float Pitch)> notes, int line, SourceValues values)
    {
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == ' ')
                continue;
            if (c == '(' && text.IndexOf(')', i) is > 0 and var end)
            {
                string group = text[(i + 1)..end];
                ReadSteps(group, at, length / group.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length, notes, line, values);
                i = end;
            }
            else if (c == '-' && notes.Count > 0)
            {
                notes[^1] = notes[^1] with { Length = notes[^1].Length + length };
            }
            else if (c is >= '1' and <= '7')
            {
                int half = Scale[c - '1'];
                for (; i + 1 < text.Length && text[i + 1] is '\'' or ','; i++)
                    half += text[i + 1] == ',' ? -12 : 12;
                notes.Add((at, length, MathF.Pow(2, half / 12f)));
            }
            else if (c != '0')
            {
                values.Report(line, $"\"{c}\" is no note: 1 to 7 with ' or , for octaves, - to hold on, 0 to rest");
            }
            at += length;
        }
        return at;
    }
}
