namespace Practice;

/// <summary>The teams of one character, by the numbers that the game gives them.</summary>
sealed class Teams(Disciples disciples)
{
    const uint Out = 1;
    const int Places = 5;

    public static readonly LineForm Form = LineForm.Of("team", () => new StoredRecord(Records.BATTLEARRAY_INSTANCE) { ["m_battlearray_type"] = Out },
        plain: Places + 1, needed: 1, known: "",
        [("number", "m_battlearray_id"), .. Enumerable.Range(0, Places).Select(place => ("member", PlaceOf(place))),
            ("kind", "m_battlearray_type"), ("name", "m_battlearray_name")]);

    readonly List<StoredRecord> all = [];

    public IReadOnlyList<StoredRecord> All => all;

    public bool Has(uint id) => all.Exists(team => IdOf(team) == id);

    public bool HasMember(string uid) => all.Exists(team => MembersOf(team).Contains(uid));

    /// <summary>Those of one team, if there is such a team.</summary>
    public IEnumerable<string> MembersOf(uint id) => all.Where(team => IdOf(team) == id).SelectMany(MembersOf);

    /// <summary>Gives the reason when they cannot be a team.</summary>
    public string? Add(StoredRecord team)
    {
        if (Has(IdOf(team)))
            return $"there is another team {IdOf(team)}";
        if (MembersOf(team).FirstOrDefault(uid => !disciples.Has(uid)) is { } unknown)
            return $"no disciple above is called \"{unknown}\"";
        all.Add(team);
        return null;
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

    /// <summary>Somebody has left the school. A team without members is no more.</summary>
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
        all.RemoveAll(team => !MembersOf(team).Any());
    }

    public static string PlaceOf(int index) => $"m_battlearray_pos{index + 1}";

    static IEnumerable<string> MembersOf(StoredRecord team) =>
        Enumerable.Range(0, Places).Select(place => team.Get<string>(PlaceOf(place))).Where(uid => uid != "");

    static uint IdOf(StoredRecord team) => team.Get<uint>("m_battlearray_id");
}
