namespace Practice;

/// <summary>The player's disciples: what they do, buy and bring home, and the teams in which they leave.</summary>
sealed class DiscipleService : Service
{
    const int MostInMessage = 200; // a message holds 64 KB
    const int FailureEvery = 4, RiskLevel = 1;
    const uint Loot = 3001;

    readonly PracticeServer server;

    public DiscipleService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.CreateTeam, CreateTeam);
        On(ServerRole.Gate, MessageId.DeleteTeam, DeleteTeam);
        On(ServerRole.Gate, MessageId.Begin, Begin);
        On(ServerRole.Gate, MessageId.Trade, Trade);
        On(ServerRole.Gate, MessageId.SettleTeam, SettleTeam);
        On(ServerRole.Gate, MessageId.Dismiss, Dismiss);
    }

    /// <summary>Teams come first, so that each disciple finds his own.</summary>
    public override void Welcome(Visitor visitor)
    {
        visitor.Send(MessageId.Teams, body => body.WriteList(visitor.Owner.Disciples.Teams.All));
        foreach (var part in visitor.Owner.Disciples.All.Chunk(MostInMessage))
            visitor.Send(MessageId.Disciples, body => body.WriteList(part));
        visitor.Send(MessageId.Loot, body =>
        {
            body.WriteUInt16((ushort)visitor.Owner.Loot.Count);
            visitor.Owner.Loot.ForEach(body.WriteString);
        });
    }

    public override void Step()
    {
        foreach (var character in server.Characters)
        {
            var (healed, stronger) = character.Disciples.Step(server.Time);
            foreach (var disciple in healed)
                server.Tell(character, MessageId.Disciple, disciple.Write);
            foreach (var disciple in stronger)
                server.Tell(character, MessageId.Strength, body => WriteStrength(body, disciple));
        }
    }

    void Begin(Visitor visitor, ByteBuffer body)
    {
        var disciple = visitor.Owner.Disciples.Begin(body.ReadString(), (E_AIType)body.ReadSByte(), body.ReadInt(), server.Time);
        if (disciple.Get<uint>("m_coatard_heal_completetime") > 0)
            visitor.Send(MessageId.Disciple, disciple.Write);
        else
            visitor.Send(MessageId.Strength, answer => WriteStrength(answer, disciple));
    }

    /// <summary>Also changes one; without members it is no more.</summary>
    void CreateTeam(Visitor visitor, ByteBuffer body)
    {
        var team = ShareTypes.ReadBATTLEARRAY_INSTANCE(body);
        uint id = team.Get<uint>("m_battlearray_id");
        visitor.Owner.Disciples.Teams.Put(id, team.Get<uint>("m_battlearray_type"), team.Get<string>("m_battlearray_name")!,
            [.. Enumerable.Range(0, 5).Select(place => team.Get<string>(Teams.PlaceOf(place))!)]);
        visitor.Send(MessageId.TeamCreated, answer =>
        {
            answer.WriteUInt32(id);
            answer.WriteBool(true);
        });
    }

    /// <summary>One that is gone already is as good as deleted: the game asks until it has heard so.</summary>
    void DeleteTeam(Visitor visitor, ByteBuffer body)
    {
        uint id = body.ReadUInt32();
        visitor.Owner.Disciples.Teams.Remove(id);
        visitor.Send(MessageId.TeamDeleted, answer => answer.WriteUInt32(id));
    }

    /// <summary>The school sells to its disciples, and every fourth time has not got what they want. What they bring home it always takes.</summary>
    void Trade(Visitor visitor, ByteBuffer body)
    {
        string uid = body.ReadString();
        sbyte activity = body.ReadSByte();
        uint item = body.ReadUInt32();
        int price = body.ReadInt();
        var owner = visitor.Owner;
        owner.Disciples.Find(uid);
        if (price < 0)
            throw new RefusedException("价格不对");
        bool isSale = activity == (sbyte)E_AIType.SaleItem, isDone = isSale || ++owner.Purchases % FailureEvery != 0;
        visitor.Send(MessageId.Traded, answer =>
        {
            answer.WriteString(uid);
            answer.WriteSByte(activity);
            answer.WriteBool(isDone);
            answer.WriteUInt32(item);
            answer.WriteInt(price);
        });
        if (isSale)
            owner.Loot.Remove(uid);
        if (isSale || !isDone)
            return;
        owner[CharacterField.Silver] += (uint)price;
        visitor.SendCharacter(changed: CharacterField.Silver);
    }

    /// <summary>A team is back. One that is not known here has been away for nothing.</summary>
    void SettleTeam(Visitor visitor, ByteBuffer body)
    {
        uint id = body.ReadUInt32();
        int scene = body.ReadInt();
        bool isWon = visitor.Owner.Disciples.Teams.Has(id);
        if (isWon)
            visitor.Owner.BringHome(id);
        visitor.Send(MessageId.TeamSettled, answer =>
        {
            answer.WriteUInt32(id);
            answer.WriteInt(scene);
            answer.WriteInt(RiskLevel);
            answer.WriteBool(isWon);
            answer.WriteList(isWon ? [new StoredRecord(Records.GetItemMiniStruct) { ["templateId"] = Loot, ["count"] = 1 }] : []);
        });
    }

    void Dismiss(Visitor visitor, ByteBuffer body)
    {
        string uid = body.ReadString();
        visitor.Owner.Disciples.Dismiss(uid);
        visitor.Owner.Loot.Remove(uid);
        visitor.Send(MessageId.Dismiss, answer => answer.WriteString(uid));
    }

    static void WriteStrength(ByteBuffer body, StoredRecord disciple)
    {
        body.WriteString(disciple.Get<string>("m_coatard_uuid"));
        body.WriteInt(disciple.Get<int>("m_coatard_strength"));
    }
}
