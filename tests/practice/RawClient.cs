using System.Net.Sockets;
using Practice;
using Tests.Protocol;

namespace Tests.Servers;

/// <summary>Speaks to a server with bytes that stand in the test, and shares no code with it or with the game.</summary>
sealed class RawClient : IDisposable
{
    /// <summary>The account "player", and the MD5 of the same word as its password.</summary>
    public const string Player = "06 00 70 6C 61 79 65 72",
        Digest = "20 00 39 31 32 61 66 30 64 66 66 39 37 34 36 30 34 66 31 33 32 31 32 35 34 63 61 38 66 66 33 38 62 36";

    readonly TcpClient client;

    public RawClient(int port)
    {
        client = new TcpClient("127.0.0.1", port) { ReceiveTimeout = 10_000 };
    }

    /// <summary>Logs "player" in and enters the game; what the gate tells then is still to be read.</summary>
    public static RawClient EnterGate(PracticeServer server) => EnterGate(server.PortOf(ServerRole.Login));

    public static RawClient EnterGate(int loginPort)
    {
        using var login = new RawClient(loginPort);
        login.Send(911, Player + Digest);
        string session = login.Receive().Body[..11];
        byte[] region = Hex.Bytes(login.Receive().Body);
        var gate = new RawClient(BitConverter.ToUInt16(region, 2 + 2 + 2 + 6 + 2 + 9));
        gate.Send(913, $"{Player} {session} 00 00 00 00");
        return gate;
    }

    public void Send(string bytes) => client.GetStream().Write(Hex.Bytes(bytes));

    /// <summary>Sends a message with a body of less than 240 bytes.</summary>
    public void Send(int id, string body) =>
        Send($"{16 + Hex.Bytes(body).Length:X2} 00 {id & 0xFF:X2} {id >> 8:X2} 00 00 00 00 00 00 00 00 00 00 00 00 {body}");

    /// <summary>The next message: its number and its body. News of the boss and the banquet, which come at any time, are passed over.</summary>
    public (int Id, string Body) Receive()
    {
        while (true)
        {
            var message = ReceiveAny();
            if (message.Id is not (965 or 967 or 976 or 978 or 979))
                return message;
        }
    }

    public (int Id, string Body) ReceiveAny()
    {
        byte[] header = Read(16);
        return (header[2] | header[3] << 8, Hex.Text(Read((header[0] | header[1] << 8) - 16)));
    }

    public bool HasEnded()
    {
        try
        {
            return client.GetStream().Read(new byte[1]) == 0;
        }
        catch (IOException error) when (error.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionReset })
        {
            return true;
        }
    }

    public void Dispose() => client.Dispose();

    byte[] Read(int count)
    {
        byte[] bytes = new byte[count];
        client.GetStream().ReadExactly(bytes);
        return bytes;
    }
}
