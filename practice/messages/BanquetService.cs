namespace Practice;

/// <summary>A banquet that the player gives. Guests of other schools come one after the other.</summary>
sealed class BanquetService : Service
{
    const uint LastsFor = 180, GuestEvery = 10, FirstGuest = 5000;
    const int FirstGuests = 4, MostGuests = 20;

    /// <summary>What guests look like.</summary>
    static readonly uint[] Models = [2001, 2002];

    readonly PracticeServer server;

    public BanquetService(PracticeServer server)
    {
        this.server = server;
        On(ServerRole.Gate, MessageId.GiveBanquet, Give);
    }

    public override void Welcome(Visitor visitor) => TellAll(visitor.Owner);

    public override void Step()
    {
        foreach (var character in server.Characters)
        {
            uint end = EndOf(character);
            if (end == 0)
                continue;
            if (server.Time >= end)
                SetEnd(character, 0);
            else if ((end - server.Time) % GuestEvery == 0 && character.Guests.Count < MostGuests)
                Invite(character);
        }
    }

    static uint EndOf(Character character) => character[CharacterField.PartyEndsAt];

    void Give(Visitor visitor, ByteBuffer body)
    {
        bool starts = body.ReadBool();
        if (starts == EndOf(visitor.Owner) > server.Time)
            throw new RefusedException(starts ? "宴席已经开始" : "宴席早已散了");
        visitor.Owner.Guests.Clear();
        for (int i = 0; i < FirstGuests; i++)
            visitor.Owner.Guests.Add(Models[i % Models.Length]);
        SetEnd(visitor.Owner, starts ? server.Time + LastsFor : 0);
    }

    void SetEnd(Character character, uint end)
    {
        character[CharacterField.PartyEndsAt] = end;
        server.Tell(character, CharacterField.PartyEndsAt);
        TellAll(character);
    }

    void Invite(Character character)
    {
        uint model = Models[server.Time / GuestEvery % Models.Length];
        character.Guests.Add(model);
        server.Tell(character, MessageId.Guest, body =>
        {
            body.WriteUInt32(FirstGuest + (uint)character.Guests.Count);
            body.WriteUInt32(model);
        });
    }

    void TellAll(Character character) => server.Tell(character, MessageId.Banquet, body =>
    {
        body.WriteBool(EndOf(character) > server.Time);
        body.WriteUInt32(EndOf(character));
        body.WriteUInt16((ushort)character.Guests.Count);
        foreach (uint model in character.Guests)
            body.WriteUInt32(model);
    });
}
