using System.Net;
using System.Net.Sockets;

namespace Practice;

/// <summary>Lets the visitors of one role in, from this machine only.</summary>
sealed class Door : IDisposable
{
    readonly List<TcpListener> listeners = [];
    readonly Action<TcpClient> enter;

    public Door(int port, Action<TcpClient> enter)
    {
        this.enter = enter;
        Port = Listen(IPAddress.Loopback, port);
        if (Socket.OSSupportsIPv6)
            TryListen(IPAddress.IPv6Loopback, Port);
    }

    public int Port { get; }

    public void Dispose()
    {
        foreach (var listener in listeners)
            listener.Dispose();
    }

    int Listen(IPAddress address, int port)
    {
        var listener = new TcpListener(address, port);
        listener.Start();
        listeners.Add(listener);
        _ = Accept(listener);
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>Names such as "localhost" often mean the newer kind of address, but not every machine has one.</summary>
    void TryListen(IPAddress address, int port)
    {
        try
        {
            Listen(address, port);
        }
        catch (SocketException)
        {
            // Whoever uses the number still gets in.
        }
    }

    async Task Accept(TcpListener listener)
    {
        try
        {
            while (true)
                enter(await listener.AcceptTcpClientAsync().ConfigureAwait(false));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The door is closed.
        }
    }
}

/// <summary>A message that a game has sent.</summary>
public sealed record Arrival(ServerRole Role, int Id, byte[] Body);
