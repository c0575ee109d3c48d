using Practice;
using Tests.Protocol;

namespace Tests.Servers;

/// <summary>The buildings of a school, as the server keeps them.</summary>
public sealed class SchoolTests : IDisposable
{
    const uint Start = 1_000_000;
    const int Refused = 949, Teams = 950, Dismiss = 964;

    readonly PracticeServer server = new(new PracticeOptions { HasOwnClock = true, StartTime = Start });
    readonly RawClient gate;
    readonly List<PacketResult> buildings = [];

    public SchoolTests()
    {
        gate = RawClient.EnterGate(server);
        while (gate.Receive() is var (id, body) && id != 939)
        {
            if (id != 940)
                continue;
            var list = new ByteBuffer(Hex.Bytes(body));
            for (int count = list.ReadUInt16(); count > 0; count--)
                buildings.Add(ShareTypes.ReadBUILDING_INSTANCE(list));
        }
    }

    public void Dispose()
    {
        gate.Dispose();
        server.Dispose();
    }

    [Fact]
    public void A_school_comes_with_its_buildings_and_time_finishes_them()
    {
        Assert.Equal(13, buildings.Count);
        Assert.Equal("b5 10200 40609 0 1000060 0 0", Describe(buildings[4]));
        Assert.Equal("b8 11101 43580 0 0 2001 0", Describe(buildings[7]));
        server.Advance(59);
        server.Advance(1);
        Assert.Equal((941, "b5 10201 40609 0 0 0 0"), ReceiveBuilding());
        Assert.Equal((941, "b8 11101 43580 0 0 2001 5"), ReceiveBuilding());
    }

    [Fact]
    public void A_new_building_stands_after_its_time()
    {
        Send(942, body => { body.WriteInt(44_194); body.WriteUInt32(10_300); body.WriteInt(90); });
        Assert.Equal((941, "b14 10300 44194 90 1000030 0 0"), ReceiveBuilding());
        server.Advance(30);
        Assert.Equal((941, "b14 10301 44194 90 0 0 0"), ReceiveBuilding());
        Send(945, body => body.WriteString("b14"));
        Assert.Equal((941, "b14 10301 44194 90 1000060 0 0"), ReceiveBuilding());
        Send(945, body => body.WriteString("b14"));
        Assert.Equal(Refused, gate.Receive().Id);
        server.Advance(30);
        Assert.Equal((941, "b5 10201 40609 0 0 0 0"), ReceiveBuilding());
        Assert.Equal((941, "b8 11101 43580 0 0 2001 5"), ReceiveBuilding());
        Assert.Equal((941, "b14 10302 44194 90 0 0 0"), ReceiveBuilding());
    }

    [Fact]
    public void Buildings_move_into_the_box_too_and_only_decorations_are_removed()
    {
        Send(943, body => { body.WriteInt(42_093); body.WriteUInt32(50_001); body.WriteInt(-10_000); body.WriteInt(0); });
        Assert.Equal((944, "b9 50001 -10000 0 0 0 0"), ReceiveBuilding());
        Send(946, body => { body.WriteInt(-10_000); body.WriteUInt32(50_001); });
        Assert.Equal((947, "02 00 62 39"), gate.Receive());
        Send(946, body => { body.WriteInt(40_288); body.WriteUInt32(10_101); });
        Assert.Equal(Refused, gate.Receive().Id);
    }

    [Fact]
    public void A_field_is_planted_ripens_and_is_reaped()
    {
        Send(948, body => { body.WriteString("b7"); body.WriteUInt32(0); });
        Assert.Equal(Refused, gate.Receive().Id);
        Send(948, body => { body.WriteString("b7"); body.WriteUInt32(2001); });
        Assert.Equal((941, "b7 11101 43577 0 0 2001 0"), ReceiveBuilding());
        server.Advance(60);
        Assert.Equal((941, "b5 10201 40609 0 0 0 0"), ReceiveBuilding());
        Assert.Equal((941, "b7 11101 43577 0 0 2001 5"), ReceiveBuilding());
        Assert.Equal((941, "b8 11101 43580 0 0 2001 5"), ReceiveBuilding());
        Send(948, body => { body.WriteString("b7"); body.WriteUInt32(0); });
        Assert.Equal((941, "b7 11101 43577 0 0 0 0"), ReceiveBuilding());
    }

    [Fact]
    public void A_whole_layout_is_taken_or_refused_as_a_whole()
    {
        // two walls change places, one lantern is wanted, and one move names a building that is not there
        void Wish(ByteBuffer body, int unknown)
        {
            int[][] moves = [[43_008, 50_059, 43_009, 90], [43_009, 50_059, 43_008, 0], [unknown, 10_101, 38_488, 0]];
            body.WriteUInt16((ushort)moves.Length);
            foreach (int[] move in moves)
            {
                body.WriteInt(move[0]);
                body.WriteUInt32((uint)move[1]);
                body.WriteInt(move[2]);
                body.WriteInt(move[3]);
            }
            body.WriteUInt16(1);
            body.WriteInt(44_194);
            body.WriteUInt32(50_001);
            body.WriteInt(0);
        }
        Send(988, body => Wish(body, unknown: 1));
        Assert.Equal(Refused, gate.Receive().Id);
        Send(988, body => Wish(body, unknown: 40_288));
        var (id, answer) = gate.Receive();
        Assert.Equal((940, 989), (id, gate.Receive().Id));
        var list = new ByteBuffer(Hex.Bytes(answer));
        var places = Enumerable.Range(0, list.ReadUInt16()).Select(_ => ShareTypes.ReadBUILDING_INSTANCE(list))
            .ToDictionary(building => building.Get<string>("m_build_uuid")!, building => building.Get<int>("m_build_pos"));
        // the player's own lantern is used; what has no place goes into the box
        Assert.Equal([38_488, 40_576, 44_194, 43_009, 43_008, -10_000, -9_999],
            new[] { "b1", "b2", "b9", "b10", "b11", "b12", "b13" }.Select(uid => places[uid]));
    }

    void Send(int id, Action<ByteBuffer> write)
    {
        var body = new ByteBuffer();
        write(body);
        gate.Send(id, Hex.Text(body));
    }

    (int, string) ReceiveBuilding()
    {
        var (id, body) = gate.Receive();
        while (id is >= Teams and <= Dismiss)
            (id, body) = gate.Receive(); // disciples live on meanwhile
        return (id, Describe(ShareTypes.ReadBUILDING_INSTANCE(new ByteBuffer(Hex.Bytes(body)))));
    }

    static string Describe(PacketResult building) => string.Join(' ', new[]
    {
        "m_build_uuid", "m_build_id", "m_build_pos", "m_build_rotation", "m_build_completetime", "m_build_farmseedid", "m_build_storage",
    }.Select(building.Get));
}
