using Practice;
using Tests.Protocol;

namespace Tests.Servers;

public sealed class LoginTests : IDisposable
{
    const string Version = "01 00 00 00 05 00 31 2E 30 2E 31";

    readonly PracticeServer server = new(new PracticeOptions { HasOwnClock = true, StartTime = 1_000_000 });

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_player_gets_from_the_account_to_the_game()
    {
        using var login = Connect(ServerRole.Login);
        login.Send(910, Version);
        Assert.Equal((905, ""), login.Receive());
        login.Send(911, RawClient.Player + RawClient.Digest);
        var (id, accepted) = login.Receive();
        Assert.Equal(901, id);
        Assert.Equal("C0 93 10 00 20 00", accepted[12..29]); // a day from now, then a token of 32 letters
        string session = accepted[..11];

        var (list, regions) = login.Receive();
        Assert.Equal((904, $"01 00 01 00 06 00 E9 9D 92 E4 BA 91 09 00 31 32 37 2E 30 2E 30 2E 31 {Port(ServerRole.Gate)} "
            + $"09 00 31 32 37 2E 30 2E 30 2E 31 {Port(ServerRole.Common)} 00 00 00 00 00 00"), (list, regions));

        using var gate = Connect(ServerRole.Gate);
        gate.Send(910, Version);
        Assert.Equal((905, ""), gate.Receive());
        gate.Send(913, $"{RawClient.Player} {session} 00 00 00 00");
        Assert.Equal((915, "40 42 0F 00"), gate.Receive());
        Assert.Equal(930, gate.Receive().Id);
        Assert.Equal((920, "00 00 00 00 00 00 00 00 08 00 00 00 01 00 FF 08 00 11 27 00 00 01 00 00 00 00 00 00 00 "
            + "88 13 00 00 B8 0B 00 00 00 00 00 00 01 00 00 00 01 00 00 00 00 01 00"), gate.Receive());
        Assert.Equal((939, ""), ReceiveLast(gate));
        gate.Send(31, "01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00");
        Assert.Equal((31, "01 00 00 00 00 00 00 00 40 42 0F 00 00 00 00 00"), gate.Receive());

        using var common = Connect(ServerRole.Common);
        common.Send(914, $"{RawClient.Player} {session} 00 00 00 00");
        Assert.Equal((916, ""), common.Receive());
    }

    [Fact]
    public void A_wrong_password_is_refused_and_another_try_is_open()
    {
        using var login = Connect(ServerRole.Login);
        login.Send(911, RawClient.Player + "01 00 31");
        Assert.Equal((912, "01 00 00 00"), login.Receive());
        login.Send(911, RawClient.Player + RawClient.Digest);
        Assert.Equal(901, login.Receive().Id);
    }

    [Fact]
    public void Nonsense_is_refused_and_changes_nothing()
    {
        using var gate = Connect(ServerRole.Gate);
        gate.Send(1234, "");
        var (id, text) = gate.Receive();
        Assert.Equal((949, "D2 04 00 00"), (id, text[..11]));
        gate.Send(910, Version);
        Assert.Equal(905, gate.Receive().Id);
    }

    [Theory]
    [InlineData(ServerRole.Gate, "0A 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00")] // no frame
    [InlineData(ServerRole.Gate, "12 00 8E 03 00 00 00 00 00 00 00 00 00 00 00 00 01 00")] // 910, cut short
    [InlineData(ServerRole.Gate, "14 00 8E 03 00 00 00 00 00 00 00 00 00 00 00 00 02 00 00 00")] // 910 of another version
    [InlineData(ServerRole.Gate, "1A 00 91 03 00 00 00 00 00 00 00 00 00 00 00 00 00 00 05 00 00 00 00 00 00 00")] // 913, no such session
    [InlineData(ServerRole.Common, "1A 00 92 03 00 00 00 00 00 00 00 00 00 00 00 00 00 00 05 00 00 00 00 00 00 00")] // 914, the same
    public void What_cannot_be_trusted_ends_the_connection(ServerRole role, string bytes)
    {
        using var client = Connect(role);
        client.Send(bytes);
        Assert.True(client.HasEnded());
        using var next = Connect(role);
        next.Send(31, "01 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00");
        Assert.Equal(31, next.Receive().Id);
    }

    RawClient Connect(ServerRole role) => new(server.PortOf(role));

    string Port(ServerRole role) => Hex.Text(BitConverter.GetBytes((ushort)server.PortOf(role)));

    /// <summary>What comes before it belongs to other tests.</summary>
    static (int, string) ReceiveLast(RawClient gate)
    {
        while (true)
        {
            var message = gate.Receive();
            if (message.Id == 939)
                return message;
        }
    }
}
