using System.Net;
using System.Net.Sockets;

namespace Tests.Net;

/// <summary>Whatever a server sends ends in packets, or in one notice that the connection is gone.</summary>
public sealed class HostileServerTests : NetworkTest
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public HostileServerTests()
    {
        listener.Start();
        Scripts.Run("function Game.OnReqAuthProtocolVersion() end");
    }

    public override void Dispose()
    {
        base.Dispose();
        listener.Dispose();
    }

    public static TheoryData<string, byte[], string> Streams => new()
    {
        { "length 0", Frame(0, 5, 0), "" },
        { "length 15", Frame(15, 5, 0), "" },
        { "an empty body", Frame(16, 5, 0), "5" },
        { "the longest body", Frame(65_535, 5, 65_519), "5" },
        { "the longest body, cut", Frame(65_535, 5, 65_518), "" },
        { "two in one read", [.. Frame(17, 5, 1), .. Frame(16, 6, 0)], "5 6" },
        { "a good one and a bad one", [.. Frame(17, 5, 1), .. Frame(3, 6, 0)], "5" },
        { "noise", Noise(), "" },
    };

    [Theory, MemberData(nameof(Streams))]
    public void Every_stream_ends_with_one_notice(string what, byte[] bytes, string ids)
    {
        using var server = Connect();
        server.GetStream().Write(bytes);
        server.Client.Shutdown(SocketShutdown.Send);
        Until(() => !Network.IsGameServerConnect && Network.ServerType == NetServerType.None);
        App.RunFrames(10);
        string[] calls = TakeCalls().Split('\n');
        Assert.Equal("OnDisconnect", calls[^1]);
        if (what != "noise")
            Assert.Equal(ids, string.Join(' ', calls[..^1].Select(call => call.Split(' ')[^1])));
        Assert.DoesNotContain(calls[..^1], call => call.StartsWith("OnDisconnect"));
    }

    [Fact]
    public void A_frame_may_come_in_two_parts_cut_anywhere()
    {
        using var server = Connect();
        byte[] frame = Frame(20, 7, 4);
        for (int cut = 1; cut < frame.Length; cut++)
        {
            server.GetStream().Write(frame.AsSpan(0, cut));
            App.RunFrames(1);
            server.GetStream().Write(frame.AsSpan(cut));
            Until(() => TakeCalls() == "OnSocket 2 0 7");
        }
        Assert.True(Network.IsGameServerConnect);
    }

    [Fact]
    public void A_reset_connection_is_told_as_lost()
    {
        using var server = Connect();
        server.LingerState = new LingerOption(true, 0);
        server.Close();
        Until(() => Network.ServerType == NetServerType.None);
        App.RunFrames(5);
        Assert.Equal("OnDisconnect", TakeCalls());
    }

    [Fact]
    public void Nobody_at_the_other_end_is_told_with_the_role()
    {
        int port = ((IPEndPoint)listener.LocalEndpoint).Port;
        listener.Stop();
        Network.SendConnect(NetServerType.Comm, "127.0.0.1", port);
        Until(() => TakeCalls() == "OnConnectFailure 4");
        Network.SendConnect(NetServerType.List, "127.0.0.1", port);
        Network.SendConnect(NetServerType.Comm, "127.0.0.999", port);
        Network.SendConnect(NetServerType.Comm, "no such name.", port);
        App.RunFrames(5);
        Assert.Equal("", TakeCalls());
    }

    /// <summary>The server is read no further while packets wait, however many it sends.</summary>
    [Theory]
    [InlineData(100_000, 20)]
    [InlineData(2_000, 60_000)]
    public void A_flood_waits_outside(int count, int length)
    {
        using var server = Connect();
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var flood = new Thread(() => Flood(server, count, Frame(length, 8, length - 16)));
        flood.Start();
        Network.packetCntFrame = 0;
        Until(() => !Network.Room.IsCompleted);
        Assert.True(GC.GetTotalMemory(forceFullCollection: true) - before < 64 << 20);

        Network.packetCntFrame = 5000;
        Until(() => !flood.IsAlive);
        server.Close();
        Until(() => Network.ServerType == NetServerType.None);
        App.RunFrames(2);
        Assert.Single(TakeCalls().Split('\n'), call => call.StartsWith("OnDisconnect"));
        Assert.True(GC.GetTotalMemory(forceFullCollection: true) - before < 64 << 20);
    }

    [Fact]
    public void What_a_replaced_connection_still_brings_is_dropped()
    {
        using var old = Connect();
        using var server = Connect();
        old.Close();
        App.RunFrames(50);
        Assert.Equal(("", true), (TakeCalls(), Network.IsGameServerConnect));
    }

    [Fact]
    public void What_a_connection_has_brought_goes_with_it()
    {
        Network.EnqueueRecvPacket(new NetPacket(7));
        Network.CloseConnect(false);
        App.RunFrames(1);
        Assert.Equal("", TakeCalls());
    }

    /// <summary>Who refuses a player may hang up after it, and the scripts tell him only why he was refused.</summary>
    [Theory]
    [InlineData(false, "OnConnectFailure 2")]
    [InlineData(true, "OnSocket 2 0 7")]
    public void A_login_server_that_hangs_up_is_told_when_it_has_said_nothing(bool speaks, string calls)
    {
        using var server = Connect(NetServerType.Login);
        string heard = "";
        if (speaks)
        {
            server.GetStream().Write(Frame(20, 7, 4));
            Until(() => (heard = TakeCalls()) != "");
        }
        server.Client.Close(0);
        Until(() => Network.ConnectState == NetConnectState.DisConnect);
        App.RunFrames(5);
        Assert.Equal(calls, heard + TakeCalls());
    }

    TcpClient Connect(NetServerType role = NetServerType.Gate)
    {
        Network.SendConnect(role, "127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        var server = listener.AcceptTcpClient();
        Until(() => Network.ConnectState == NetConnectState.Connecting);
        return server;
    }

    static void Flood(TcpClient server, int count, byte[] frame)
    {
        try
        {
            for (; count > 0; count--)
                server.GetStream().Write(frame);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            // The test has failed and ended the connection.
        }
    }

    static byte[] Frame(int length, int id, int body) =>
        [(byte)length, (byte)(length >> 8), (byte)id, 0, .. new byte[12], .. Enumerable.Repeat((byte)0xAB, body)];

    static byte[] Noise()
    {
        byte[] noise = new byte[1_000_000];
        new Random(5).NextBytes(noise);
        return noise;
    }
}
