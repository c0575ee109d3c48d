namespace Practice;

/// <summary>
/// A fight that is decided at once and told in rounds: the last one changes nothing, so the game knows that it is over. In a
/// dungeon one wave comes after the other, as long as somebody stands.
/// </summary>
sealed class Duel
{
    const int ShownRounds = 5, MostExchanges = 1000;

    readonly Fighter[] mine;
    readonly List<Round> rounds = [];

    public Duel(IEnumerable<Fighter> mine, params IEnumerable<Fighter>[] waves)
    {
        this.mine = [.. mine];
        long[] own = Lives(this.mine);
        foreach (Fighter[] theirs in waves.Select(wave => wave.ToArray()))
        {
            long[] other = Lives(theirs);
            var exchanges = Fight(theirs, own, other);
            for (int i = 1; i <= ShownRounds; i++)
            {
                var (ownAfter, otherAfter) = exchanges[(exchanges.Count * i - 1) / ShownRounds];
                if (own.SequenceEqual(ownAfter) && other.SequenceEqual(otherAfter))
                    continue; // would end it
                rounds.Add(new Round(theirs, own, ownAfter, other, otherAfter));
                (own, other) = (ownAfter, otherAfter);
            }
            if (!IsWon)
                break;
        }
        var last = rounds[^1];
        rounds.Add(last with { Mine = last.MineAfter, Other = last.OtherAfter });
    }

    /// <param name="Template">By it the game finds who is meant.</param>
    public readonly record struct Fighter(uint Template, long Life, long Blow);

    /// <summary>Hit points before and after.</summary>
    readonly record struct Round(Fighter[] Theirs, long[] Mine, long[] MineAfter, long[] Other, long[] OtherAfter);

    /// <summary>The words of one of the two kinds of reports.</summary>
    public readonly record struct Words(RecordLayout Round, RecordLayout Entry, string Mine, string Theirs, string Id, string From, string To);

    public static readonly Words OfSchools = new(Records.SCHOOLBATTLE_REPORT, Records.SCHOOLBATTLE_COATARD_INFO,
        "m_my_coatard_info", "m_enemy_coatard_info", "m_sb_coatard_id", "m_sh_coatard_start_hp", "m_sh_coatard_end_hp");

    public static readonly Words OfColours = new(Records.GUILDWAR_COATARD_REPORT, Records.GUILDWAR_COATARD_REPORT_INFO,
        "m_red_coatard_info", "m_blue_coatard_info", "m_coatard_id", "m_coatard_start_hp", "m_coatard_end_hp");

    public bool IsWon => rounds[^1].MineAfter.Any(life => life > 0);

    public List<StoredRecord> Report(Words words)
    {
        var report = new List<StoredRecord>();
        foreach (var shown in rounds)
        {
            var round = new StoredRecord(words.Round);
            round.Set(words.Mine, Side(words, mine, shown.Mine, shown.MineAfter));
            round.Set(words.Theirs, Side(words, shown.Theirs, shown.Other, shown.OtherAfter));
            report.Add(round);
        }
        return report;
    }

    static List<StoredRecord> Side(Words words, Fighter[] side, long[] before, long[] after) => [.. side.Select((fighter, i) =>
        new StoredRecord(words.Entry) { [words.Id] = fighter.Template, [words.From] = before[i], [words.To] = after[i] })];

    static long[] Lives(Fighter[] side) => [.. side.Select(fighter => fighter.Life)];

    /// <summary>Everybody strikes the one opposite, or another who still stands. Gives how all are after each exchange of blows.</summary>
    List<(long[] Mine, long[] Theirs)> Fight(Fighter[] theirs, long[] ownBefore, long[] otherBefore)
    {
        var exchanges = new List<(long[] Mine, long[] Theirs)>();
        long[] own = [.. ownBefore], other = [.. otherBefore];
        while (exchanges.Count < MostExchanges && own.Any(life => life > 0) && other.Any(life => life > 0))
        {
            Strike(mine, own, other);
            Strike(theirs, other, own);
            exchanges.Add(([.. own], [.. other]));
        }
        // whoever has not won by then gives up
        if (other.Any(life => life > 0))
            Array.Clear(own);
        exchanges.Add(([.. own], [.. other]));
        return exchanges;
    }

    static void Strike(Fighter[] strikers, long[] lives, long[] victims)
    {
        for (int i = 0; i < strikers.Length; i++)
        {
            if (lives[i] <= 0 || !victims.Any(life => life > 0))
                continue;
            int victim = i % victims.Length;
            while (victims[victim] <= 0)
                victim = (victim + 1) % victims.Length;
            victims[victim] = Math.Max(victims[victim] - strikers[i].Blow, 0);
        }
    }
}
