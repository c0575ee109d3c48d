namespace Practice;

/// <summary>The teams of one character, by the numbers that the game gives them.</summary>
sealed class Teams(Disciples disciples)
{
    const uint Out = 1;
    const int Places = 5;

    readonly List<StoredRecord> all = [];

    public IReadOnlyList<StoredRecord> All => all;

    public bool Has(uint id) => all.Exists(team => IdOf(team) == id);

    public bool HasMember(string uid) =>
        all.Exists(team => Enumerable.Range(0, Places).Any(place => team.Get<string>(PlaceOf(place)) == uid));

    /// <summary>Reads a line of the settings.</summary>
    public void Add(SourceNode line, SourceValues values)
    {
        Put((uint)values.Whole(line.Plain[0]), Out, line.Take("name")?.Value ?? "", [.. line.Plain.Skip(1).Select(word => word.Value)]);
        values.ReportRest(line);
    }

    /// <summary>Puts a team in the place of the one that had its number.</summary>
    /// <param name="members">Free places are empty.</param>
    public void Put(uint id, uint kind, string name, string[] members)
    {
        foreach (string uid in members.Where(uid => uid != ""))
            disciples.Find(uid);
        var team = new StoredRecord(Records.BATTLEARRAY_INSTANCE)
        {
            ["m_battlearray_id"] = id,
            ["m_battlearray_type"] = kind,
            ["m_battlearray_name"] = name,
        };
        for (int i = 0; i < Places; i++)
            team[PlaceOf(i)] = members.ElementAtOrDefault(i) ?? "";
        Remove(id);
        if (members.Any(uid => uid != ""))
            all.Add(team);
    }

    public void Remove(uint id) => all.RemoveAll(team => IdOf(team) == id);

    /// <summary>Somebody has left the school.</summary>
    public void Leave(string uid)
    {
        foreach (var team in all)
        {
            for (int i = 0; i < Places; i++)
            {
                if (team.Get<string>(PlaceOf(i)) == uid)
                    team[PlaceOf(i)] = "";
            }
        }
    }

    public static string PlaceOf(int index) => $"m_battlearray_pos{index + 1}";

    static uint IdOf(StoredRecord team) => team.Get<uint>("m_battlearray_id");
}
