using Practice;
using Tests.Protocol;

namespace Tests.Servers;

/// <summary>What a server keeps in its folder, and what the next one makes of it.</summary>
public sealed class KeptSchoolTests : IDisposable
{
    const int Refused = 949, News = 938, LoginComplete = 939;

    readonly string folder = Directory.CreateTempSubdirectory("kept-").FullName;
    readonly List<string> warnings = [];
    PracticeServer server;
    RawClient gate;

    public KeptSchoolTests() => (server, gate) = Start(1_000_000);

    string Kept => $"{folder}/schools.settings";
    string Copy => $"{folder}/schools-copy.settings";

    public void Dispose()
    {
        gate.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whatever_was_done_is_there_after_a_restart()
    {
        Do(942, 941, 44_194, 10_300u, -90);                                      // a house, turned to the right
        Do(945, 941, "b2");                                                      // upgraded
        Do(943, 944, 42_093, 50_001u, -10_000, 0);                               // a lantern goes into the box
        Do(946, 947, 43_010, 50_059u);                                           // a wall goes for good
        Do(948, 941, "b7", 2001u);                                               // sown
        server.Advance(60);
        Do(948, 941, "b8", 0u);                                                  // and reaped
        Do(982, 983, 1);                                                         // wasteland
        Do(952, 953, 1u, 5u, 0u, "第 1 \"小\"队\n\\", "c6", "", "c7", "", "");     // a squad with an odd name
        Do(962, 963, 301u, 301);                                                 // a team brings something home
        Do(954, 955, 301u);
        Do(952, 953, 111u, 1u, 0u, "", "c1", "c2", "", "", "");
        Do(931, 932, 111u, 401);
        Do(933, 934, 111u, true);
        Do(931, 932, 111u, 402);                                                 // still in the next dungeon
        Do(964, 964, "c8");                                                      // dismissed
        Do(958, 957, "c7", (sbyte)13, 101);                                      // hurt
        Do(960, 961, "c6", (sbyte)5, 3002u, 120);
        Do(960, 961, "c3", (sbyte)12, 3001u, 150);                               // has sold what he had
        string order = Text(Do(984, 985, 1001)), unpaid = Text(Do(984, 985, 1001));
        Do(986, 987, "", order, "", 1001, "");
        Do(936, 937, 10_002u, false);
        Do(966, 967, true);
        server.Advance(20);                                                      // guests come
        Do(976, 976);
        Do(977, -1, 1);
        server.Advance(7);                                                       // and the boss is hurt

        var told = Login();
        Assert.Contains(told, message => message.Id == 967);
        Assert.Contains(told, message => message.Id == 976);
        string kept = Restart(server.Time);
        Assert.Equal(told, Login());
        Assert.Equal(kept, Restart(server.Time));

        // what a login does not tell
        Do(986, 987, "", unpaid, "", 1001, "");
        Do(936, Refused, 10_002u, false);
        Do(933, 934, 111u, false);
        Assert.Equal("b15", Text(Do(942, 941, 44_198, 10_300u, 0)));

        Do(952, 953, 2u, 5u, 0u, "\t\r\u2028", "c4", "", "", "", ""); // nobody can write a name that spoils the file
        Restart(server.Time);
        Assert.Empty(warnings);
    }

    [Fact]
    public void Time_goes_on_while_nobody_plays()
    {
        Do(942, 941, 44_194, 10_300u, 0);
        Do(948, 941, "b7", 2001u);
        Do(966, 967, true);
        Do(958, 957, "c6", (sbyte)13, 101);
        Restart(server.Time + 100_000);
        string text = File.ReadAllText(Kept);
        Assert.Contains("building b14 10301 cell=44194\n", text);
        Assert.Contains("building b7 11101 cell=43577 seed=2001 planted-at=1000000 ripe-at=1000060 storage=5\n", text);
        Assert.Matches("disciple c6 1006 .*activity=13 begun-at=1000000\n", text);
        Assert.Matches("disciple c7 1007 .*strength=60", text); // has meditated all the time
        Assert.DoesNotContain("party-ends-at", text);

        // somebody has put the clock back: nothing waits for the old time to come again
        Do(942, 941, 44_198, 10_300u, 0);
        Restart(500_000);
        server.Advance(30);
        Assert.Contains("building b15 10301 cell=44198\n", File.ReadAllText(Kept));
        Assert.Empty(warnings);
    }

    [Theory]
    [InlineData("")]
    [InlineData("cut")]
    [InlineData("# nothing but nonsense\n\0\u0001 = \t\"")]
    [InlineData("character 10001 silver=-5\nend 1000000\n")]
    [InlineData("account player password=player character=10001\nend 1000000\n")]
    public void What_cannot_be_read_is_set_aside_and_told(string damaged)
    {
        Do(942, 941, 44_194, 10_300u, 0);
        server.Advance(1);
        if (damaged == "cut")
            damaged = File.ReadAllText(Kept)[..600];
        Restart(1_000_100, () => WriteBoth(damaged));
        Assert.Contains("schools.settings", Assert.Single(warnings));
        Assert.Equal(damaged, File.ReadAllText($"{folder}/schools-1.settings"));
        Assert.DoesNotContain("b14 ", File.ReadAllText(Kept));

        // nobody has been there to hear it, so the next one who comes does
        gate.Dispose();
        (server, gate) = Again(1_000_100);
        Assert.Contains("schools-1.settings", Hear());
        Restart(1_000_200);
        server.Advance(1);
        Assert.Single(warnings);
        Assert.Equal([$"{folder}/in-use", $"{folder}/schools-1.settings", Copy, Kept], Directory.GetFiles(folder).Order(StringComparer.Ordinal));
    }

    /// <summary>A disk or a hand may spoil either of the two files.</summary>
    [Theory]
    [InlineData("silver=4700", "silver=47o0", "silver cannot be")]
    [InlineData("name=青云", "name=青\uFFFD", "not UTF-8")]
    [InlineData("building b9", "buildinq b9", "is none of")]
    [InlineData("", "", "gone")]
    public void A_damaged_school_goes_on_from_its_copy(string whole, string damaged, string told)
    {
        Do(982, 983, 1); // costs 300
        Do(942, 941, 44_194, 10_300u, 0);
        Restart(1_000_100, () =>
        {
            if (whole == "")
                File.Delete(Kept);
            else
                File.WriteAllText(Kept, File.ReadAllText(Kept).Replace(whole, damaged));
        });
        Assert.Contains(told, Assert.Single(warnings));
        Assert.Contains("备份", Hear());
        server.Advance(1);
        string text = File.ReadAllText(Kept);
        Assert.Contains("name=青云 ", text);
        Assert.Contains("silver=4700", text);
        Assert.Contains("building b9", text);
        Assert.Contains("b14 10301", text); // time has gone on
        Assert.Equal(whole != "", File.Exists($"{folder}/schools-1.settings"));

        Restart(1_000_200, () => File.WriteAllText(Copy, "nonsense"));
        Assert.Single(warnings);
        Assert.Equal(File.ReadAllText(Kept), File.ReadAllText(Copy));
    }

    [Fact]
    public void What_the_game_no_longer_has_is_left_out_and_the_rest_goes_on()
    {
        Do(942, 941, 44_194, 10_300u, 0);
        Restart(1_000_100, () => WriteBoth(File.ReadAllText(Kept)
            .Replace("b1 10101 cell=40288", "b1 10102 cell=40288 ready-at=1000050") // there is no higher one
            .Replace("activity=5", "activity=7") // has no tree
            .Replace("b9 50001", "b9 59999").Replace("b14 10300", "b14 10300 colour=red").Replace("  team 301", "  pet fox\n  team 301")));
        string lost = Assert.Single(warnings);
        Assert.Matches("schools.settings:[0-9]+: no building has the number 59999", lost);
        Assert.Contains("building has no setting \"colour\"", lost);
        Assert.Contains("\"pet\" is none of", lost);
        Assert.Contains("there is no activity 7", lost);
        Assert.Matches("disciple c6 1006 (?!.*activity=)", File.ReadAllText(Kept)); // walks about
        Assert.Contains("b14 10301", File.ReadAllText(Kept));
        Assert.Contains("b1 10102 cell=40288\n", File.ReadAllText(Kept));
        Assert.DoesNotContain("b9 ", File.ReadAllText(Kept));
        Assert.Contains("b9 59999", File.ReadAllText($"{folder}/schools-1.settings"));

        // whoever takes it back gets it, though the copy of the present school lacks nothing
        Do(982, 983, 1);
        Restart(1_000_200, () => File.Copy($"{folder}/schools-1.settings", Kept, overwrite: true));
        Assert.DoesNotContain("open-areas", File.ReadAllText(Kept));
    }

    [Fact]
    public void Changed_settings_count_for_all_but_a_school_that_has_been_played()
    {
        Do(982, 983, 1);
        string settings = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "practice.settings"));
        Restart(1_000_100, settings: settings.Replace("level=3 vip=4", "level=9 vip=4"));
        Assert.Empty(warnings);
        Do(935, 935, (ushort)0);

        Restart(1_000_100, settings: settings.Replace("silver=5000", "silver=9999"));
        Assert.Contains("--new-school", Assert.Single(warnings));
        Assert.Contains("--new-school", Hear());
        Assert.Contains("silver=4700", File.ReadAllText(Kept));
        Restart(1_000_100, settings: settings.Replace("silver=5000", "silver=9999"));
        Assert.Single(warnings); // told once

        Restart(1_000_100, settings: settings.Replace("silver=5000", "silver=9999"), isNew: true);
        Assert.Contains("silver=9999", File.ReadAllText(Kept));
        Assert.Contains("silver=4700", File.ReadAllText($"{folder}/schools-1.settings"));
        Restart(1_000_100, () => File.WriteAllText(Kept, "nonsense"), isNew: true);
        Assert.Contains("silver=9999", File.ReadAllText($"{folder}/schools-3.settings")); // the copy of what was damaged
    }

    [Fact]
    public void A_second_game_plays_with_a_copy_and_is_told_so()
    {
        Do(982, 983, 1);
        server.Advance(1);
        var (second, other) = Start(1_000_100);
        using (second)
        using (other)
        {
            second.Advance(1);
            Assert.Contains("副本", Hear(other));
            Assert.Single(warnings);
            other.Send(982, "02 00 00 00");
            other.Receive();
            second.Advance(1);
        }
        Do(942, 941, 44_194, 10_300u, 0);
        Restart(1_000_100);
        string text = File.ReadAllText(Kept);
        Assert.Contains("open-areas=1 ", text);
        Assert.Contains("b14", text);
    }

    [Fact]
    public void The_player_is_told_once_when_nothing_can_be_kept()
    {
        File.Delete(Kept);
        Directory.CreateDirectory(Kept); // nothing can take its place
        Do(982, 983, 1);
        server.Advance(1);
        Assert.Contains("无法保存", Hear());
        Do(942, 941, 44_194, 10_300u, 0);
        server.Advance(1);
        Assert.Single(warnings);
        Directory.Delete(Kept);
        server.Advance(1);
        Assert.Contains("open-areas=1 ", File.ReadAllText(Kept));
    }

    (PracticeServer, RawClient) Start(uint now, string? settings = null, bool isNew = false)
    {
        var next = new PracticeServer(new PracticeOptions
        {
            HasOwnClock = true, StartTime = now, Folder = folder, Warn = warnings.Add, Settings = settings, BeginsAnew = isNew,
        });
        var player = RawClient.EnterGate(next);
        Receive(player, LoginComplete);
        return (next, player);
    }

    (PracticeServer, RawClient) Again(uint now)
    {
        server.Dispose();
        return Start(now);
    }

    /// <summary>Gives what the old server has left.</summary>
    string Restart(uint now, Action? meanwhile = null, string? settings = null, bool isNew = false)
    {
        gate.Dispose();
        server.Dispose();
        string kept = File.ReadAllText(Kept);
        meanwhile?.Invoke();
        (server, gate) = Start(now, settings, isNew);
        return kept;
    }

    void WriteBoth(string text)
    {
        File.WriteAllText(Kept, text);
        File.WriteAllText(Copy, text);
    }

    /// <summary>All that somebody is told who logs in now.</summary>
    List<(int Id, string Body)> Login()
    {
        using var next = RawClient.EnterGate(server);
        var told = new List<(int, string)>();
        do
            told.Add(next.ReceiveAny());
        while (told[^1].Item1 != LoginComplete);
        return told;
    }

    string Hear(RawClient? by = null)
    {
        server.Advance(1);
        return Text(Receive(by ?? gate, News));
    }

    /// <summary>Sends a message and gives the answer that must follow; none for -1.</summary>
    ByteBuffer Do(int id, int answer, params object[] values)
    {
        var body = new ByteBuffer();
        foreach (object value in values)
        {
            switch (value)
            {
                case int number: body.WriteInt(number); break;
                case uint number: body.WriteUInt32(number); break;
                case ushort number: body.WriteUInt16(number); break;
                case sbyte number: body.WriteSByte(number); break;
                case bool isSo: body.WriteBool(isSo); break;
                default: body.WriteString((string)value); break;
            }
        }
        gate.Send(id, Hex.Text(body));
        return answer < 0 ? body : Receive(gate, answer);
    }

    static ByteBuffer Receive(RawClient from, int wanted)
    {
        while (true)
        {
            var (id, body) = from.ReceiveAny();
            Assert.True(id == wanted || id != Refused, $"refused instead of {wanted}: {body}");
            if (id == wanted)
                return new ByteBuffer(Hex.Bytes(body));
        }
    }

    static string Text(ByteBuffer body) => body.ReadString();
}
