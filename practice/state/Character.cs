using System.Security.Cryptography;
using System.Text;

namespace Practice;

/// <summary>Somebody who owns a school. All that can be set here is kept, and so is each of the <see cref="Parts"/>.</summary>
sealed class Character
{
    const int StrengthPerLevel = 100;
    const string Areas = "AreaTemplate";

    static readonly LineForm Form = new("character", () => new Character(), 1, 1, [
        .. Enumerable.Range(0, (int)CharacterField.Count).Cast<CharacterField>().Select(field => new Word(Word.NameOf(field.ToString()), typeof(uint),
            character => ((Character)character)[field], (character, value) => ((Character)character)[field] = (uint)value!)),
        .. Word.Of(typeof(Character)),
    ]);

    /// <summary>What stands below a character's line, in this order.</summary>
    static readonly Part[] Parts =
    [
        new(School.Form, character => character.School.All, (character, building) => character.School.Add((StoredRecord)building)),
        new(Disciples.Form, character => character.Disciples.All, (character, disciple) => character.Disciples.Add((StoredRecord)disciple)),
        new(Teams.Form, character => character.Disciples.Teams.All, (character, team) => character.Disciples.Teams.Add((StoredRecord)team)),
        Part.Of<Run>("run", character => character.Run, (character, run) => character.Run = run),
        Part.Of<Boss>("boss", character => character.Boss, (character, boss) => character.Boss = boss),
        Part.Of("order", character => character.Orders),
        Part.Of("present", character => character.Presents),
    ];

    readonly uint[] numbers = new uint[(int)CharacterField.Count];

    public uint Id => this[CharacterField.Id];
    public string Name { get; set; } = "";
    public School School { get; } = new();
    public Disciples Disciples { get; } = new();

    /// <summary>The layout template by which others see the school; 0 for its own arrangement.</summary>
    public int Layout { get; set; }

    /// <summary>Pieces of wasteland that have been cleared.</summary>
    public List<uint> OpenAreas { get; set; } = [];

    /// <summary>Models of those who sit at the banquet.</summary>
    public List<uint> Guests { get; set; } = [];

    /// <summary>How often a disciple has wanted to buy something.</summary>
    public int Purchases { get; set; }

    /// <summary>Disciples who have brought something home and not sold it yet.</summary>
    public List<string> Loot { get; set; } = [];

    /// <summary>What the settings said when the school began: a mark that changes with them.</summary>
    public string Origin { get; set; } = "";

    /// <summary>The team that has been to a dungeon last, or fights there.</summary>
    public Run? Run { get; set; }

    /// <summary>The boss that all schools fight, now or soon.</summary>
    public Boss? Boss { get; set; }

    public List<Order> Orders { get; } = [];

    /// <summary>What was taken from other schools.</summary>
    public List<Present> Presents { get; } = [];

    public uint this[CharacterField field]
    {
        get => numbers[(int)field];
        set => numbers[(int)field] = value;
    }

    public static Character Read(SourceNode line, WorldValues values)
    {
        string origin = Mark(line);
        var character = (Character)Form.Read(line, values);
        if (character.Origin == "")
            character.Origin = origin;
        foreach (uint area in character.OpenAreas.Where(area => !Tables.Has(Areas, area)).ToList())
        {
            character.OpenAreas.Remove(area);
            values.ReportLost(line.Line, $"there is no wasteland {area}");
        }
        foreach (var below in line.Children)
        {
            if (Array.Find(Parts, part => part.Form.Kind == below.Kind) is not { } part)
            {
                values.ReportLost(below.Line, $"\"{below.Kind}\" is none of: {string.Join(", ", Parts.Select(part => part.Form.Kind))}");
                continue;
            }
            int before = values.Mistakes;
            object thing = part.Form.Read(below, values);
            foreach (var lost in below.Children)
                values.Report(lost.Line, $"nothing belongs to a {below.Kind}; is the line indented too far?");
            if (values.Mistakes == before && part.Add(character, thing) is { } reason)
                values.ReportLost(below.Line, reason);
        }
        try
        {
            character.Brief();
        }
        catch (OverflowException)
        {
            values.Report(line.Line, "the game cannot be told numbers as large as these, and nobody could enter");
        }
        return character;
    }

    public IEnumerable<string> Write() =>
        [Form.Write(this), .. Parts.SelectMany(part => part.All(this).Select(thing => "  " + part.Form.Write(thing)))];

    /// <summary>A team is back from somewhere, with something to sell.</summary>
    public void BringHome(uint team) => Loot = [.. Loot.Union(Disciples.Teams.MembersOf(team))];

    /// <summary>As lists of friends show somebody.</summary>
    public StoredRecord Brief() => new(Records.FriendBrief)
    {
        ["char_oid"] = Id,
        ["name"] = Name,
        ["face_id"] = this[CharacterField.Face],
        ["level"] = this[CharacterField.Level],
        ["boundary_level"] = this[CharacterField.Boundary],
        ["vip_type"] = this[CharacterField.Vip],
        ["is_online"] = 1,
        ["schoolpartyendtime"] = this[CharacterField.PartyEndsAt],
        ["fb_building_layout"] = Layout,
        ["coatard_count"] = Disciples.All.Count,
        ["fbcoatardfightvalue"] = Disciples.Strength,
        ["charfightval"] = Disciples.Strength + this[CharacterField.Level] * StrengthPerLevel,
    };

    static string Mark(SourceNode line)
    {
        var words = new StringBuilder();
        Add(line);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(words.ToString())))[..12];

        void Add(SourceNode node)
        {
            words.Append(node.Kind).AppendJoin(' ', node.Plain.Concat(node.Pairs).Select(word => $"{word.Key}={word.Value}")).Append('\n');
            node.Children.ForEach(Add);
        }
    }

    /// <summary>One kind of line below a character's.</summary>
    /// <param name="Add">Puts what was read where it belongs, or gives the reason why it cannot be there.</param>
    sealed record Part(LineForm Form, Func<Character, IEnumerable<object>> All, Func<Character, object, string?> Add)
    {
        public static Part Of<T>(string kind, Func<Character, T?> get, Action<Character, T> set) where T : class, new() =>
            new(LineForm.Of<T>(kind), character => get(character) is { } thing ? [thing] : [], (character, thing) =>
            {
                set(character, (T)thing);
                return null;
            });

        public static Part Of<T>(string kind, Func<Character, List<T>> list) where T : class, new() =>
            new(LineForm.Of<T>(kind), list, (character, thing) =>
            {
                list(character).Add((T)thing);
                return null;
            });
    }
}

/// <summary>
/// The numbers of the main character that the client merges from the server's updates, in their order. Their names are also the
/// words of the settings.
/// </summary>
enum CharacterField { Id, Level, PartyEndsAt, Silver, Linggu, Vip, Boundary, Face, Count }

/// <summary>A team in a dungeon. When it is over that may have to be told again.</summary>
sealed class Run
{
    public uint Team { get; set; }
    public int Scene { get; set; }
    public bool IsOver { get; set; }
    public bool IsWon { get; set; }
    public uint Silver { get; set; }
}

/// <summary>What the player wants to buy with money.</summary>
sealed class Order
{
    public string Name { get; set; } = "";
    public int Product { get; set; }
    public bool IsDelivered { get; set; }
}

/// <summary>Something that the player has found in another school, or on its field.</summary>
sealed class Present
{
    public uint Host { get; set; }
    public bool IsField { get; set; }
    public uint TakenAt { get; set; }
}
