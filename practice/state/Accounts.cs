using System.Security.Cryptography;
using System.Text;

namespace Practice;

/// <summary>Who can log in, and which sessions there are.</summary>
sealed class Accounts
{
    const string FileName = "practice.settings";

    readonly Dictionary<uint, Character> characters = [];
    readonly Dictionary<string, (string Digest, Character Character)> accounts = [];
    readonly Dictionary<int, string> sessions = [];

    /// <param name="settings">Without them the file beside the program is read.</param>
    /// <param name="now">The second in which the world begins.</param>
    public Accounts(string? settings, uint now)
    {
        var mistakes = new List<SourceMistake>();
        var values = new SourceValues(FileName, mistakes);
        var lines = SourceText.Read(settings ?? File.ReadAllText(Path.Combine(AppContext.BaseDirectory, FileName)), values);
        foreach (var line in lines.Where(line => line.Kind == "character"))
            AddCharacter(line, values, now);
        foreach (var line in lines.Where(line => line.Kind == "account"))
            AddAccount(line, values);
        if (mistakes.Count > 0)
            throw new InvalidDataException(string.Join('\n', mistakes));
    }

    public IEnumerable<Character> Characters => characters.Values;

    /// <summary>A new session, or nothing when account or password are wrong.</summary>
    /// <param name="digest">The MD5 of the password, as the game sends it.</param>
    public int? LogIn(string account, string digest)
    {
        if (!accounts.TryGetValue(account, out var known) || known.Digest != digest)
            return null;
        int session = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        sessions[session] = account;
        return session;
    }

    public Character? Find(string account, int session) =>
        sessions.GetValueOrDefault(session) == account ? accounts[account].Character : null;

    void AddCharacter(SourceNode line, SourceValues values, uint now)
    {
        uint Number(string key) => line.Take(key) is { } word ? (uint)values.Whole(word) : 0;

        uint id = (uint)values.Whole(line.Plain[0]);
        characters[id] = new Character(id, line.Take("name")?.Value ?? "")
        {
            Layout = (int)Number("layout"),
            [CharacterField.Id] = id,
            [CharacterField.SchoolLevel] = Number("level"),
            [CharacterField.Silver] = Number("silver"),
            [CharacterField.Linggu] = Number("linggu"),
            [CharacterField.VipType] = Number("vip"),
            [CharacterField.BoundaryLevel] = Number("boundary"),
            [CharacterField.Face] = Number("face"),
        };
        foreach (var part in line.Children)
            AddPart(characters[id], part, values, now);
        values.ReportRest(line);
    }

    static void AddPart(Character character, SourceNode line, SourceValues values, uint now)
    {
        switch (line.Kind)
        {
            case "building":
                character.School.Add(line, values, now);
                break;
            case "disciple":
                character.Disciples.Add(line, values, now);
                break;
            case "team":
                character.Disciples.Teams.Add(line, values);
                break;
            default:
                values.Report(line.Line, $"\"{line.Kind}\" is none of: building, disciple, team");
                break;
        }
    }

    void AddAccount(SourceNode line, SourceValues values)
    {
        string digest = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(line.Take("password")?.Value ?? "")));
        var owner = line.Take("character") is { } word ? characters.GetValueOrDefault((uint)values.Whole(word)) : null;
        if (owner == null)
            values.Report(line.Line, "an account needs the number of a character above");
        else
            accounts[line.Plain[0].Value] = (digest, owner);
        values.ReportRest(line);
    }
}
