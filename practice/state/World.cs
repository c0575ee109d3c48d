using System.Text;

namespace Practice;

/// <summary>
/// All schools. They begin as "practice.settings" tells. What is played is kept, and goes on from there; whoever can log in, and
/// the schools that nobody plays, always are as the settings say now.
/// </summary>
sealed class World
{
    const string FileName = "practice.settings", End = "end", News = "news";

    readonly Dictionary<uint, Character> characters = [];

    /// <summary>Those who are kept. Somebody whom the settings know no more waits there for his return.</summary>
    readonly List<Character> played = [];

    /// <param name="settings">Without them the file beside the program is read.</param>
    /// <param name="now">The second in which the world begins.</param>
    public World(string? settings, uint now)
    {
        var mistakes = new List<SourceMistake>();
        var values = new WorldValues(FileName, mistakes, now);
        settings ??= File.ReadAllText(Path.Combine(AppContext.BaseDirectory, FileName));
        ReportGarbled(settings, values);
        var lines = SourceText.Read(settings, values);
        foreach (var line in lines.Where(line => line.Kind == "character"))
        {
            var character = Character.Read(line, values);
            if (!characters.TryAdd(character.Id, character))
                values.Report(line.Line, $"there is another character {character.Id}");
        }
        foreach (var line in lines.Where(line => line.Kind != "character"))
        {
            if (line.Kind == "account")
                Accounts.Add(line, values, characters.ContainsKey);
            else
                values.Report(line.Line, $"\"{line.Kind}\" is none of: account, character");
        }
        if (!Accounts.Played.Any())
            values.Report(1, "nobody can log in: there is no account");
        ThrowIfAny(mistakes);
        played.AddRange(Accounts.Played.Distinct().Select(id => characters[id]));
    }

    public Accounts Accounts { get; } = new();
    public IEnumerable<Character> Characters => characters.Values;

    /// <summary>What the players have still to be told about their schools.</summary>
    public List<string> Untold { get; } = [];

    public Character? Find(uint id) => characters.GetValueOrDefault(id);

    /// <summary>Goes on with what was kept. A text that cannot be read changes nothing.</summary>
    /// <param name="isWhole">Nothing may be lost or garbled, or it counts as what cannot be read.</param>
    /// <param name="second">When it was written.</param>
    /// <param name="lost">What is left out, since the game no longer has it.</param>
    /// <returns>Whose settings have changed since his school began.</returns>
    public List<Character> Resume(string name, string text, uint now, bool isWhole, out uint second, out List<SourceMistake> lost)
    {
        var mistakes = new List<SourceMistake>();
        var source = new SourceValues(name, mistakes);
        if (isWhole)
            ReportGarbled(text, source);
        var lines = SourceText.Read(text, source);
        if (lines.LastOrDefault() is not { Kind: End, Plain: [var at] } || !uint.TryParse(at.Value, out second))
            throw new SettingsException($"{name}: the end is missing");
        var values = new WorldValues(name, mistakes, now, ahead: Math.Max(second, now) - now, lost = []);
        var kept = new List<Character>();
        foreach (var line in lines.SkipLast(1))
        {
            if (line.Kind == "character")
                kept.Add(Character.Read(line, values));
            else if (line.Kind != News)
                values.Report(line.Line, $"\"{line.Kind}\" is none of: character, {News}, {End}");
        }
        ThrowIfAny(isWhole ? [.. mistakes, .. lost] : mistakes);

        Untold.AddRange(lines.Where(line => line.Kind == News).SelectMany(line => line.Plain).Select(word => word.Value));
        var changed = new List<Character>();
        foreach (var character in kept)
        {
            played.RemoveAll(one => one.Id == character.Id);
            played.Add(character);
            if (Find(character.Id) is not { } begun)
                continue;
            if (begun.Origin != character.Origin)
                changed.Add(character);
            character.Origin = begun.Origin;
            characters[character.Id] = character;
        }
        return changed;
    }

    /// <summary>What is kept. The last line only tells when.</summary>
    public string Write(uint now)
    {
        var text = new StringBuilder("# Schools of the practice server, as they were played. Times are seconds of its clock.\n");
        foreach (string line in played.SelectMany(character => character.Write()).Concat(Untold.Select(news => $"{News} {Word.Quote(news)}")))
            text.Append(line).Append('\n');
        return text.Append(End).Append(' ').Append(now).Append('\n').ToString();
    }

    static void ReportGarbled(string text, SourceValues values)
    {
        if (text.IndexOf(Files.Garbled) is >= 0 and var at)
            values.Report(text.AsSpan(0, at).Count('\n') + 1, "this is not UTF-8, and names would be garbled");
    }

    static void ThrowIfAny(List<SourceMistake> mistakes)
    {
        if (mistakes.Count > 0)
            throw new SettingsException(string.Join('\n', mistakes));
    }
}

/// <summary>Somebody has written what makes no sense; each line of the message tells where, and why.</summary>
public sealed class SettingsException(string text) : Exception(text);
