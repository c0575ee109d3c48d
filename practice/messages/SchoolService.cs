namespace Practice;

/// <summary>The player's buildings: what stands, what is built, moved, upgraded and removed, and what grows.</summary>
sealed class SchoolService : Service
{
    const int MostInMessage = 800; // a message holds 64 KB

    readonly PracticeServer server;

    public SchoolService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.Construct, Construct);
        On(ServerRole.Gate, MessageId.MoveBuilding, Move);
        On(ServerRole.Gate, MessageId.Upgrade, Upgrade);
        On(ServerRole.Gate, MessageId.RemoveDecoration, Remove);
        On(ServerRole.Gate, MessageId.Farm, Farm);
        On(ServerRole.Gate, MessageId.Arrange, Arrange);
    }

    public override void Welcome(Visitor visitor)
    {
        foreach (var part in visitor.Owner.School.All.Chunk(MostInMessage))
            visitor.Send(MessageId.Buildings, body => body.WriteList(part));
    }

    public override void Step()
    {
        foreach (var character in server.Characters)
        {
            foreach (var building in character.School.Step(server.Time))
                server.Tell(character, MessageId.Building, building.Write);
        }
    }

    void Construct(Visitor visitor, ByteBuffer body)
    {
        var wish = ShareTypes.ReadBUILDING_MOVE_CREATEDECORATE_INFO(body);
        var building = visitor.Owner.School.Construct(
            wish.Get<uint>("m_create_buildid"), wish.Get<int>("m_create_position"), wish.Get<int>("m_create_rotation"), server.Time);
        visitor.Send(MessageId.Building, building.Write);
    }

    void Move(Visitor visitor, ByteBuffer body)
    {
        var wish = ShareTypes.ReadBUILDING_MOVE_BUILDINFO(body);
        var building = visitor.Owner.School.Move(wish.Get<int>("m_move_fromposition"), wish.Get<uint>("m_move_buildid"),
            wish.Get<int>("m_move_toposition"), wish.Get<int>("m_move_rotation"));
        visitor.Send(MessageId.BuildingMoved, building.Write);
    }

    void Upgrade(Visitor visitor, ByteBuffer body) =>
        visitor.Send(MessageId.Building, visitor.Owner.School.Upgrade(body.ReadString(), server.Time).Write);

    void Remove(Visitor visitor, ByteBuffer body)
    {
        string uid = visitor.Owner.School.Remove(body.ReadInt(), body.ReadUInt32());
        visitor.Send(MessageId.BuildingRemoved, answer => answer.WriteString(uid));
    }

    /// <summary>The whole school is sent again, however little has changed.</summary>
    void Arrange(Visitor visitor, ByteBuffer body)
    {
        var moved = ReadList(body, ShareTypes.ReadBUILDING_MOVE_BUILDINFO);
        var added = ReadList(body, ShareTypes.ReadBUILDING_MOVE_CREATEDECORATE_INFO);
        visitor.Owner.School.Arrange(moved, added);
        Welcome(visitor);
        visitor.Send(MessageId.Arranged);
    }

    static PacketResult[] ReadList(ByteBuffer body, Func<ByteBuffer, PacketResult> read)
    {
        var list = new PacketResult[body.ReadUInt16()];
        for (int i = 0; i < list.Length; i++)
            list[i] = read(body);
        return list;
    }

    void Farm(Visitor visitor, ByteBuffer body)
    {
        string uid = body.ReadString();
        uint seed = body.ReadUInt32();
        uint harvest = 0;
        var field = seed == 0 ? visitor.Owner.School.Reap(uid, out harvest) : visitor.Owner.School.Plant(uid, seed, server.Time);
        visitor.Send(MessageId.Building, field.Write);
        if (harvest == 0)
            return;
        visitor.Owner[CharacterField.Linggu] += harvest;
        visitor.SendCharacter(changed: CharacterField.Linggu);
    }
}
