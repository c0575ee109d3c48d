namespace Practice;

/// <summary>What players see of each other's schools.</summary>
sealed class VisitService : Service
{
    const int GuestsNeeded = 10;
    const uint Hour = 3600, InBox = 200, OnField = 30;

    readonly PracticeServer server;

    public VisitService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.Visit, Visit);
        On(ServerRole.Gate, MessageId.Take, Take);
    }

    void Visit(Visitor visitor, ByteBuffer body)
    {
        uint id = body.ReadUInt32();
        if (server.Characters.FirstOrDefault(character => character.Id == id) is not { } host || host == visitor.Owner)
            throw new RefusedException("没有这所学校");
        visitor.Send(MessageId.Visited, answer =>
        {
            host.Brief().Write(answer);
            answer.WriteInt((int)server.Time);
            answer.WriteInt(GuestsNeeded);
            answer.WriteBool(true);
            answer.WriteList([.. host.School.All.Select(building => Brief(building, server.Time))]);
            answer.WriteList([.. host.Disciples.All.Select(disciple => new StoredRecord(Records.COATARD_VISITBRIEF_CLIENT)
            {
                ["m_coatard_visitbrief_id"] = disciple.Get<uint>("m_coatard_id"),
                ["m_coatard_visitbrief_secondname"] = disciple.Get<string>("m_coatard_second_name"),
            })]);
        });
    }

    /// <summary>A box and a ripe field give something once an hour. Nobody, with the number 0, has a school too.</summary>
    void Take(Visitor visitor, ByteBuffer body)
    {
        uint id = body.ReadUInt32();
        bool isField = body.ReadBool();
        var host = server.Characters.FirstOrDefault(character => character.Id == id);
        bool isThere = host == null ? id == 0 && isField
            : host != visitor.Owner && (!isField || host.School.All.Any(building => Brief(building, server.Time).Get<bool>("m_build_clinetbrief_cansteal")));
        if (!isThere)
            throw new RefusedException("这里什么也没有");
        var presents = visitor.Owner.Presents;
        presents.RemoveAll(present => server.Time - present.TakenAt >= Hour);
        if (presents.Exists(present => present.Host == id && present.IsField == isField))
            throw new RefusedException("已经拿过了，过一会儿再来");
        presents.Add(new Present { Host = id, IsField = isField, TakenAt = server.Time });
        uint silver = isField ? OnField : InBox;
        visitor.Owner[CharacterField.Silver] += silver;
        visitor.SendCharacter(changed: CharacterField.Silver);
        visitor.Send(MessageId.Taken, answer =>
        {
            answer.WriteBool(isField);
            answer.WriteInt((int)silver);
        });
    }

    /// <summary>What is ripe may be taken.</summary>
    static StoredRecord Brief(StoredRecord building, uint now)
    {
        uint seed = building.Get<uint>("m_build_farmseedid"), ripe = building.Get<uint>("m_build_producetime");
        return new StoredRecord(Records.BUILDING_BRIEF_CLIENT)
        {
            ["m_build_clientbrief_id"] = building.Get<uint>("m_build_id"),
            ["m_build_clientbrief_pos"] = building.Get<int>("m_build_pos"),
            ["m_build_clientbrief_rotation"] = building.Get<int>("m_build_rotation"),
            ["m_build_clientbrief_producetime"] = ripe,
            ["m_build_clinetbrief_farmseedid"] = seed,
            ["m_build_clinetbrief_cansteal"] = seed > 0 && ripe <= now,
        };
    }
}
