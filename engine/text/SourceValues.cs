using System.Globalization;

namespace Engine;

/// <summary>Turns words into values. Where one makes no sense it reports the line and goes on, so that all mistakes are found at once.</summary>
public class SourceValues(string file, List<SourceMistake> mistakes)
{
    public string File { get; } = file;

    /// <summary>How many have been reported so far.</summary>
    public int Mistakes => mistakes.Count;

    public void Report(int line, string text) => mistakes.Add(new SourceMistake(File, line, text));

    public float Number(SourceWord word)
    {
        if (float.TryParse(word.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
            return number;
        Report(word.Line, $"\"{word.Value}\" is no number");
        return 0;
    }

    public int Whole(SourceWord word)
    {
        if (int.TryParse(word.Value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
            return number;
        Report(word.Line, $"\"{word.Value}\" is no whole number");
        return 0;
    }

    /// <param name="count">How many must stand there, separated by commas.</param>
    public float[] Numbers(SourceWord word, int count)
    {
        var parts = word.Value.Split(',');
        if (parts.Length != count)
            Report(word.Line, $"{word.Key} takes {count} numbers, not {parts.Length}");
        var numbers = parts.Select(part => Number(word with { Value = part })).ToArray();
        Array.Resize(ref numbers, count);
        return numbers;
    }

    public Vector2 Pair(SourceWord word)
    {
        var numbers = Numbers(word, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    public Vector3 Triple(SourceWord word)
    {
        var numbers = Numbers(word, 3);
        return new Vector3(numbers[0], numbers[1], numbers[2]);
    }

    public bool Switch(SourceWord word)
    {
        if (word.Value is not ("yes" or "no"))
            Report(word.Line, $"{word.Key} is yes or no, not \"{word.Value}\"");
        return word.Value == "yes";
    }

    /// <summary>A name of an enumeration, written in lower case with hyphens: <c>quad-out</c>.</summary>
    public T Choice<T>(SourceWord word) where T : struct, Enum
    {
        if (Enum.TryParse(word.Value.Replace("-", ""), ignoreCase: true, out T choice) && Enum.IsDefined(choice))
            return choice;
        Report(word.Line, $"\"{word.Value}\" is none of: {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");
        return default;
    }

    public void ReportRest(SourceNode node)
    {
        foreach (var pair in node.Pairs)
            Report(pair.Line, $"{node.Kind} has no setting \"{pair.Key}\"");
    }
}
