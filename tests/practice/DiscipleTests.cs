using Practice;
using Tests.Protocol;

namespace Tests.Servers;

/// <summary>The disciples of a school and their teams, as the server keeps them.</summary>
public sealed class DiscipleTests : IDisposable
{
    const uint Start = 1_000_000;

    readonly PracticeServer server = new(new PracticeOptions { HasOwnClock = true, StartTime = Start });
    readonly RawClient gate;
    readonly Dictionary<string, string> disciples = [];
    readonly List<string> teams = [];

    public DiscipleTests()
    {
        gate = RawClient.EnterGate(server);
        ReadLists(gate);
    }

    public void Dispose()
    {
        gate.Dispose();
        server.Dispose();
    }

    [Fact]
    public void Disciples_come_after_the_team_that_is_away()
    {
        Assert.Equal(["301 1 初雪 c1,c2,,,"], teams);
        Assert.Equal(8, disciples.Count);
        Assert.Equal("林小满 8 301 59 999980 0", disciples["c1"]);
        Assert.Equal("秦石 1 101 52 1000000 0", disciples["c7"]);
        Assert.Equal("白露 13 101 33 1000000 1000060", disciples["c8"]);
    }

    [Fact]
    public void Meditation_makes_strong_rest_heals_and_all_else_tires()
    {
        server.Advance(30);
        Assert.Equal([("c7", 56), ("c7", 60)], [Strength(), Strength()]);

        Begin("c7", 13, 101);
        Assert.Equal("秦石 13 101 60 1000030 1000060", Disciple("c7"));
        server.Advance(30);
        Assert.Equal("秦石 13 101 60 1000030 0", Disciple("c7"));
        Assert.Equal("白露 13 101 33 1000000 0", Disciple("c8"));

        Begin("c7", 6, 101);
        Assert.Equal(("c7", 57), Strength());
        Begin("c5", 6, 101);
        Assert.Equal(("c5", 11), Strength()); // nobody gets weaker than that
    }

    [Fact]
    public void Every_fourth_purchase_fails_and_the_others_pay_the_school()
    {
        var results = new List<bool>();
        for (int i = 0; i < 5; i++)
        {
            Send(960, body => { body.WriteString("c6"); body.WriteSByte(5); body.WriteUInt32(3002); body.WriteInt(120); });
            var answer = Receive(961);
            Assert.Equal(("c6", 5), (answer.ReadString(), answer.ReadSByte()));
            results.Add(answer.ReadBool());
        }
        Assert.Equal([true, true, true, false, true], results);
        using var next = RawClient.EnterGate(server);
        Assert.Equal(930, Skip(next, 915));
        Assert.Contains("68 15 00 00", next.Receive().Body); // 5000 + 4 × 120 of silver
    }

    [Fact]
    public void Teams_are_made_settled_and_deleted()
    {
        Put(111, "c6", "c7", "", "", "");
        var made = Receive(953);
        Assert.Equal((111u, true), (made.ReadUInt32(), made.ReadBool()));
        Assert.Equal((true, 1), Settle(111));
        Assert.Equal((false, 0), Settle(112)); // nobody knows it: it comes home with nothing

        Send(964, body => body.WriteString("c7"));
        Assert.Equal("c7", Receive(964).ReadString());
        Send(954, body => body.WriteUInt32(301));
        Assert.Equal(301u, Receive(955).ReadUInt32());
        using var next = RawClient.EnterGate(server);
        ReadLists(next);
        Assert.Equal(["111 1 新队 c6,,,,"], teams);
        Assert.DoesNotContain("c7", disciples.Keys);

        Put(112, "c7", "", "", "", "");
        Assert.Equal(952, Receive(949).ReadInt()); // he has left the school
    }

    [Fact]
    public void A_team_that_wins_in_a_dungeon_brings_something_home_once()
    {
        void Run(int id, uint team, Action<ByteBuffer> write) => Send(id, body => { body.WriteUInt32(team); write(body); });

        (bool, uint, int) End(uint team, bool isWon)
        {
            Run(933, team, body => body.WriteBool(isWon));
            var answer = Receive(934);
            Assert.Equal(team, answer.ReadUInt32());
            return (answer.ReadBool(), answer.ReadUInt32(), answer.ReadUInt16());
        }

        Run(931, 301, body => body.WriteInt(401));
        Assert.Equal((301u, 401), Receive(932) is var begun ? (begun.ReadUInt32(), begun.ReadInt()) : default);
        Assert.Equal((true, 300u, 1), End(301, isWon: true));
        Assert.Equal((true, 300u, 1), End(301, isWon: true)); // told again to a game that has not heard it
        Run(933, 302, body => body.WriteBool(true));
        Assert.Equal(933, Receive(949).ReadInt());

        Run(931, 301, body => body.WriteInt(402));
        Receive(932);
        Assert.Equal((false, 0u, 0), End(301, isWon: false));
        foreach (var (team, scene) in new[] { (302u, 401), (301u, 101) })
        {
            Run(931, team, body => body.WriteInt(scene));
            Assert.Equal(931, Receive(949).ReadInt());
        }
    }

    void Put(uint id, params string[] members) => Send(952, body =>
    {
        body.WriteUInt32(id);
        body.WriteUInt32(1);
        body.WriteUInt32(0);
        body.WriteString("新队");
        foreach (string uid in members)
            body.WriteString(uid);
    });

    (bool IsWon, int Items) Settle(uint team)
    {
        Send(962, body => { body.WriteUInt32(team); body.WriteInt(301); });
        var answer = Receive(963);
        Assert.Equal((team, 301, 1), (answer.ReadUInt32(), answer.ReadInt(), answer.ReadInt()));
        return (answer.ReadBool(), answer.ReadUInt16());
    }

    void Begin(string uid, sbyte activity, int scene) =>
        Send(958, body => { body.WriteString(uid); body.WriteSByte(activity); body.WriteInt(scene); });

    (string, int) Strength() => Receive(959) is var body ? (body.ReadString(), body.ReadInt()) : default;

    string Disciple(string uid)
    {
        var disciple = ShareTypes.ReadCOATARD_INSTANCE(Receive(957));
        Assert.Equal(uid, disciple.Get("m_coatard_uuid"));
        return Describe(disciple);
    }

    void Send(int id, Action<ByteBuffer> write)
    {
        var body = new ByteBuffer();
        write(body);
        gate.Send(id, Hex.Text(body));
    }

    /// <summary>The next message of a kind; fields ripen and silver rises meanwhile.</summary>
    ByteBuffer Receive(int wanted)
    {
        var (id, body) = gate.Receive();
        while (id is 941 or 920 or 959 && id != wanted)
            (id, body) = gate.Receive();
        Assert.Equal(wanted, id);
        return new ByteBuffer(Hex.Bytes(body));
    }

    static int Skip(RawClient client, int expected)
    {
        Assert.Equal(expected, client.Receive().Id);
        return client.Receive().Id;
    }

    void ReadLists(RawClient from)
    {
        disciples.Clear();
        teams.Clear();
        for (var (id, body) = from.Receive(); id != 939; (id, body) = from.Receive())
        {
            if (id is not (950 or 956))
                continue;
            Assert.True(id == 956 || disciples.Count == 0);
            var list = new ByteBuffer(Hex.Bytes(body));
            for (int count = list.ReadUInt16(); count > 0; count--)
            {
                if (id == 950)
                    teams.Add(DescribeTeam(ShareTypes.ReadBATTLEARRAY_INSTANCE(list)));
                else if (ShareTypes.ReadCOATARD_INSTANCE(list) is var disciple)
                    disciples.Add((string)disciple.Get("m_coatard_uuid")!, Describe(disciple));
            }
        }
    }

    static string DescribeTeam(PacketResult team) =>
        $"{team.Get("m_battlearray_id")} {team.Get("m_battlearray_type")} {team.Get("m_battlearray_name")} "
        + string.Join(',', Enumerable.Range(1, 5).Select(place => team.Get($"m_battlearray_pos{place}")));

    static string Describe(PacketResult disciple) => string.Join(' ', new[]
    {
        "m_coatard_name", "m_coatard_ai_type", "m_coatard_mapid", "m_coatard_strength", "m_coatard_ai_starttime", "m_coatard_heal_completetime",
    }.Select(disciple.Get));
}
