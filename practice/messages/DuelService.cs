namespace Practice;

/// <summary>Fights with other schools, and fights in dungeons that nobody has to fight out. They are decided here; the game shows them.</summary>
sealed class DuelService : Service
{
    const int MostFighters = 5;
    const string Scenes = "SceneTemplate", Waves = "SceneBiologyTemplate", Beings = "BiologyTemplate";

    /// <summary>What a monster's blow takes off.</summary>
    const long MonsterBlow = 90;

    readonly PracticeServer server;

    public DuelService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.Schools, List);
        On(ServerRole.Gate, MessageId.Challenge, Challenge);
        On(ServerRole.Gate, MessageId.Watch, Watch);
        On(ServerRole.Gate, MessageId.Foresee, Foresee);
    }

    IEnumerable<Character> OthersThan(Character character) => server.Characters.Where(other => other != character);

    void List(Visitor visitor, ByteBuffer body) =>
        visitor.Send(MessageId.Schools, answer => answer.WriteList([.. OthersThan(visitor.Owner).Select(other => other.Brief())]));

    void Challenge(Visitor visitor, ByteBuffer body)
    {
        var enemy = Find(visitor, body.ReadUInt32());
        var theirs = enemy.Disciples.Ready(MostFighters);
        var duel = new Duel(Own(visitor), theirs.Select(Fighter));
        visitor.Send(MessageId.Duel, answer =>
        {
            answer.WriteBool(duel.IsWon);
            answer.WriteBool(false);
            enemy.Brief().Write(answer);
            answer.WriteList([.. theirs.Select(disciple => new StoredRecord(Records.COATARD_BRIEF_SERVER)
            {
                ["m_coatard_brief_id"] = disciple["m_coatard_id"],
                ["m_coatard_brief_level"] = disciple["m_coatard_level"],
                // the game takes the sum of both for his hit points
                ["m_coatard_brief_silveroutput"] = Fighter(disciple).Life - Fighter(disciple).Blow,
                ["m_coatard_brief_lingguconsume"] = Fighter(disciple).Blow,
            })]);
            answer.WriteList(duel.Report(Duel.OfSchools));
        });
    }

    /// <summary>Against the next school of the list.</summary>
    void Watch(Visitor visitor, ByteBuffer body)
    {
        var blue = Find(visitor, body.ReadUInt32());
        var others = OthersThan(visitor.Owner).ToList();
        var red = others[(others.IndexOf(blue) + 1) % others.Count];
        var (reds, blues) = (red.Disciples.Ready(MostFighters), blue.Disciples.Ready(MostFighters));
        var duel = new Duel(reds.Select(Fighter), blues.Select(Fighter));
        var report = new StoredRecord(Records.GUILDWAR_CHAR_FIGHT_REPORT);
        report.Set("m_red_coatard", [.. reds.Select(Brief)]);
        report.Set("m_blue_coatard", [.. blues.Select(Brief)]);
        report.Set("m_coatard_report", duel.Report(Duel.OfColours));
        visitor.Send(MessageId.Watched, answer =>
        {
            answer.WriteUInt32(red.Id);
            answer.WriteUInt32(blue.Id);
            answer.WriteBool(duel.IsWon);
            answer.WriteBool(false);
            blue.Brief().Write(answer);
            report.Write(answer);
        });

        static StoredRecord Brief(StoredRecord disciple) => new(Records.GUILDWAR_COATARD_INFO)
        {
            ["m_coatard_id"] = disciple["m_coatard_id"], ["m_coatard_hp"] = disciple["m_coatard_fightvalue"],
        };
    }

    /// <summary>How a dungeon would end for those who are at home.</summary>
    void Foresee(Visitor visitor, ByteBuffer body)
    {
        int scene = body.ReadInt();
        uint places = Tables.Get(Scenes, (uint)scene, "iMonsterSceneId");
        var waves = new List<Duel.Fighter[]>();
        while (WaveOf(places, waves.Count + 1) is { Length: > 0 } wave)
            waves.Add(wave);
        if (waves.Count == 0)
            throw new RefusedException("此处无从推演");
        var duel = new Duel(Own(visitor), [.. waves]);
        visitor.Send(MessageId.Foreseen, answer =>
        {
            answer.WriteInt(scene);
            answer.WriteList(duel.Report(Duel.OfSchools));
        });
    }

    /// <summary>The game knows monsters by their kind alone, so all of a kind are one who strikes for them.</summary>
    static Duel.Fighter[] WaveOf(uint places, int number)
    {
        var wave = new List<Duel.Fighter>();
        for (int i = 1; Tables.Get(Waves, places, $"szPointMonster.{number}.{i}.id") is var monster and not 0; i++)
        {
            uint count = Tables.Get(Waves, places, $"szPointMonster.{number}.{i}.count");
            wave.Add(new Duel.Fighter(monster, Tables.Get(Beings, monster, "iHP"), MonsterBlow * count));
        }
        return [.. wave];
    }

    Character Find(Visitor visitor, uint id) =>
        OthersThan(visitor.Owner).FirstOrDefault(other => other.Id == id) ?? throw new RefusedException("没有这个门派");

    static IEnumerable<Duel.Fighter> Own(Visitor visitor)
    {
        var ready = visitor.Owner.Disciples.Ready(MostFighters);
        return ready.Count > 0 ? ready.Select(Fighter) : throw new RefusedException("门中无人可以应战");
    }

    /// <summary>Whoever has less life than his blow takes off, or none, has as much as can be told: the blow is a part of it.</summary>
    static Duel.Fighter Fighter(StoredRecord disciple)
    {
        long blow = Convert.ToInt64(disciple["m_coatard_final_lingguconsume"]);
        return new(disciple.Get<uint>("m_coatard_id"), Math.Max(Convert.ToInt64(disciple["m_coatard_fightvalue"]), Math.Max(blow, 1)), blow);
    }
}
