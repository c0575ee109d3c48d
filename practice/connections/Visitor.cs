using System.Net.Sockets;

namespace Practice;

/// <summary>One connection of a game.</summary>
public sealed class Visitor
{
    readonly TcpClient client;
    readonly Lock world;
    readonly Action spoken;
    readonly MemoryStream said = new();
    Task writes = Task.CompletedTask;

    /// <param name="world">Held by whoever speaks, until he has finished: it arrives in one piece.</param>
    /// <param name="spoken">Told whenever the game will hear something, be it the end of the connection.</param>
    internal Visitor(TcpClient client, ServerRole role, Lock world, Action spoken)
    {
        (this.client, this.world, this.spoken) = (client, world, spoken);
        Role = role;
        client.NoDelay = true;
    }

    public ServerRole Role { get; }

    /// <summary>Nothing that is said arrives any more, as on a road that has broken in one direction.</summary>
    public bool IsMute { get; set; }

    /// <summary>So many messages have come from the game.</summary>
    public int Heard { get; internal set; }

    /// <summary>Who plays, once a session has shown it.</summary>
    internal Character? Character { get; set; }

    internal Character Owner => Character ?? throw new InvalidDataException("nobody has entered the game here");

    /// <summary>Sends a message whose body is written by the caller; an empty one without.</summary>
    public void Send(int id, Action<ByteBuffer>? write = null)
    {
        var body = new ByteBuffer { packetID = id };
        write?.Invoke(body);
        SendBytes(body.ToBytes());
    }

    /// <summary>Sends anything at all, frame or not.</summary>
    public void SendBytes(byte[] bytes)
    {
        if (IsMute)
            return;
        lock (client)
        {
            if (said.Length == 0)
                writes = Write(writes);
            said.Write(bytes);
        }
        spoken();
    }

    /// <summary>What was sent before still goes out.</summary>
    public void Close()
    {
        lock (client)
            writes = End(writes);
        spoken();
    }

    /// <summary>Hands over each message until the game has gone. Its body is the handler's to keep.</summary>
    internal async Task Serve(Action<int, byte[]> handle)
    {
        var received = new FrameCutter();
        byte[] buffer = new byte[8192];
        var stream = client.GetStream();
        while (await stream.ReadAsync(buffer).ConfigureAwait(false) is int count and > 0)
        {
            received.Add(buffer.AsSpan(0, count));
            while (received.Next(out int id, out var body))
                handle(id, body.ToArray());
        }
    }

    async Task Write(Task earlier)
    {
        await earlier.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        byte[] bytes;
        lock (world)
        {
            lock (client)
            {
                bytes = said.ToArray();
                said.SetLength(0);
            }
        }
        try
        {
            await client.GetStream().WriteAsync(bytes).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            // The game has gone; reading tells so too.
        }
    }

    async Task End(Task earlier)
    {
        await Task.WhenAny(earlier, Task.Delay(TimeSpan.FromSeconds(1))).ConfigureAwait(false);
        client.Close();
    }
}
