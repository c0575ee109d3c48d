using System.Globalization;

namespace Practice;

/// <summary>Reads the values of a world's lines, with all mistakes at once.</summary>
/// <param name="now">From here the settings count.</param>
/// <param name="ahead">So many seconds the clock was ahead of now when the text was written: nothing waits that long for its end.</param>
/// <param name="lost">
/// For a text that was right once, whatever its numbers are: what the game no longer has, or no longer keeps, is noted here and left
/// out. Without it that is a mistake too.
/// </param>
sealed class WorldValues(string file, List<SourceMistake> mistakes, uint now, uint ahead = 0, List<SourceMistake>? lost = null)
    : SourceValues(file, mistakes)
{
    public void ReportLost(int line, string text)
    {
        if (lost == null)
            Report(line, text);
        else
            lost.Add(new SourceMistake(File, line, text));
    }

    public static bool CanRead(Type type) => type.IsPrimitive || type == typeof(string) || type == typeof(List<uint>) || type == typeof(List<string>);

    /// <summary>What a line says by a word, if it does.</summary>
    public object? Take(SourceNode line, Word word)
    {
        if (word.Name.EndsWith("-at", StringComparison.Ordinal))
        {
            if (line.Take(word.Name[..^2] + "in") is { } later)
                return Second((long)now + (uint)Value(word, later));
            if (line.Take(word.Name[..^2] + "ago") is { } earlier)
                return Second((long)now - (uint)Value(word, earlier));
            if (line.Take(word.Name) is { } at)
                return Second((uint)Value(word, at) - (long)ahead);
            return null;
        }
        return line.Take(word.Name) is { } written ? Value(word, written) : null;
    }

    public object Value(Word word, SourceWord written)
    {
        if (word.Type == typeof(string))
            return written.Value;
        if (word.Type == typeof(bool))
            return Switch(written);
        var parts = written.Value.Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (word.Type == typeof(List<string>))
            return parts.ToList();
        if (word.Type == typeof(List<uint>))
            return parts.Select(part => (uint)Number(word, written with { Value = part }, typeof(uint))).ToList();
        return Number(word, written, word.Type);
    }

    object Number(Word word, SourceWord written, Type type)
    {
        try
        {
            object number = Convert.ChangeType(written.Value, type, CultureInfo.InvariantCulture);
            if (word.IsSigned || lost != null || Convert.ToDouble(number, CultureInfo.InvariantCulture) >= 0)
                return number;
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            // told below
        }
        Report(written.Line, $"{word.Name} cannot be \"{written.Value}\": it is a number{(word.IsSigned ? "" : " from 0 on")}");
        return Convert.ChangeType(0, type, CultureInfo.InvariantCulture);
    }

    static uint Second(long second) => (uint)Math.Clamp(second, 0, uint.MaxValue);
}
