using System.Collections;
using System.Globalization;
using System.Text;

namespace Practice;

/// <summary>
/// How a line of the settings, or of the kept schools, tells of one thing. One list of words serves for reading and for writing,
/// so all that a school has is kept: a field without a word of its own goes by its name.
/// </summary>
/// <param name="make">A new one, with what a line may leave out.</param>
/// <param name="plain">So many of the words stand in front, without a name.</param>
/// <param name="needed">So many of those must be there.</param>
sealed class LineForm(string kind, Func<object> make, int plain, int needed, params Word[] words)
{
    readonly string[] usual = [.. words.Select(word => word.Write(make()))];

    public string Kind { get; } = kind;

    /// <summary>All that can be set of a class.</summary>
    public static LineForm Of<T>(string kind) where T : class, new() => new(kind, () => new T(), 0, 0, [.. Word.Of(typeof(T))]);

    /// <summary>A record of the protocol.</summary>
    /// <param name="known">A field whose value is found elsewhere.</param>
    /// <param name="names">Fields that have a word, those without a name in front.</param>
    public static LineForm Of(string kind, Func<StoredRecord> make, int plain, int needed, string known, params (string Word, string Key)[] names)
    {
        var record = make();
        var rest = record.Keys.Except([known, .. names.Select(name => name.Key)]);
        return new LineForm(kind, make, plain, needed, [
            .. names.Select(name => Word.Of(name.Word, name.Key, record.TypeOf(name.Key))),
            .. rest.Select(key => Word.Of(key, key, record.TypeOf(key))),
        ]);
    }

    public object Read(SourceNode line, WorldValues values)
    {
        object thing = make();
        if (line.Plain.Count < needed)
            values.Report(line.Line, $"behind \"{Kind}\" stands first: {string.Join(", ", words.Take(needed).Select(word => word.Name))}");
        else if (line.Plain.Count > plain)
            values.Report(line.Line, $"nobody knows what \"{line.Plain[plain].Value}\" means here");
        foreach (var (word, written) in words.Take(plain).Zip(line.Plain))
            word.Set(thing, values.Value(word, written));
        foreach (var word in words.Skip(plain))
        {
            if (values.Take(line, word) is { } value)
                word.Set(thing, value);
        }
        foreach (var unknown in line.Pairs)
            values.ReportLost(unknown.Line, $"{Kind} has no setting \"{unknown.Key}\"");
        return thing;
    }

    public string Write(object thing)
    {
        var line = new StringBuilder(Kind);
        for (int i = 0; i < words.Length; i++)
        {
            string value = words[i].Write(thing);
            if (i < plain)
                line.Append(' ').Append(value);
            else if (value != usual[i])
                line.Append(' ').Append(words[i].Name).Append('=').Append(value);
        }
        return line.ToString();
    }
}

/// <summary>
/// One word of a line. Where its name ends in "-at" it is a second of the server's clock; "-in" and "-ago" in place of that
/// count from the start of the server.
/// </summary>
sealed record Word(string Name, Type Type, Func<object, object?> Get, Action<object, object?> Set)
{
    /// <summary>Below 0 it means something too.</summary>
    public bool IsSigned { get; init; }

    public static Word Of(string name, string key, Type type) =>
        new(name, type, record => ((StoredRecord)record)[key], (record, value) => ((StoredRecord)record)[key] = value!)
        {
            IsSigned = type == typeof(sbyte) || name == "cell",
        };

    public static IEnumerable<Word> Of(Type type) => type.GetProperties()
        .Where(property => property.CanWrite && property.GetIndexParameters().Length == 0 && WorldValues.CanRead(property.PropertyType))
        .Select(property => new Word(NameOf(property.Name), property.PropertyType, property.GetValue, property.SetValue));

    /// <summary>"GoesAt" is written "goes-at".</summary>
    public static string NameOf(string name) =>
        string.Concat(name.Select((letter, i) => i > 0 && char.IsUpper(letter) ? "-" + char.ToLowerInvariant(letter) : char.ToLowerInvariant(letter).ToString()));

    public string Write(object thing) => Get(thing) switch
    {
        bool value => value ? "yes" : "no",
        string text => Quote(text),
        IEnumerable list => Quote(string.Join(',', list.Cast<object>())),
        var value => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    /// <summary>Whatever a player has written stays on its line.</summary>
    public static string Quote(string text) => text != "" && text.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_' or ',')
        ? text
        : $"\"{string.Concat(text.Select(letter => letter switch
        {
            '\n' => "\\n",
            '"' or '\\' => "\\" + letter,
            '\u2028' or '\u2029' => " ",
            _ => char.IsControl(letter) ? " " : letter.ToString(),
        }))}\"";
}
