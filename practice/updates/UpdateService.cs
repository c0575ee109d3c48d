using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Practice;

/// <summary>Serves the update folder over plain HTTP on this machine, and breaks what it is told to.</summary>
public sealed class UpdateService : IDisposable
{
    /// <summary>Where the client looks below the server's address.</summary>
    public const string ContentPath = "OBT/Android/StreamingAssets/AssetBundles/";

    static readonly TimeSpan StallTime = TimeSpan.FromSeconds(6);

    readonly TcpListener listener;
    readonly CancellationTokenSource end = new();
    readonly ConcurrentDictionary<string, (Fault Fault, int Times)> faults = [];
    readonly string root;
    int stalls;

    /// <param name="root">The folder of the server's address.</param>
    /// <param name="port">0 for any free one.</param>
    public UpdateService(string root, int port = 0)
    {
        this.root = root;
        listener = new TcpListener(IPAddress.Loopback, port);
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        Task.Run(Accept);
    }

    public string Address { get; }

    /// <summary>The paths that were asked for, in order, without what follows a question mark.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>How many answers have stalled so far.</summary>
    public int Stalls => stalls;

    /// <summary>Breaks the next answers for a file, by the end of its path; "" stands for every file.</summary>
    public void Break(string file, Fault fault, int times = int.MaxValue) => faults[file] = (fault, times);

    public void Repair() => faults.Clear();

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }

    async Task Accept()
    {
        while (!end.IsCancellationRequested)
        {
            try
            {
                _ = Answer(await listener.AcceptTcpClientAsync(end.Token));
            }
            catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
            {
                // a connection that broke before it was taken, or the end
            }
        }
    }

    async Task Answer(TcpClient client)
    {
        try
        {
            using (client)
            {
                var stream = client.GetStream();
                using var reader = new StreamReader(stream, Encoding.ASCII, false, 1024, leaveOpen: true);
                string path = (await reader.ReadLineAsync(end.Token) ?? "").Split(' ').ElementAtOrDefault(1) ?? "/";
                while (await reader.ReadLineAsync(end.Token) is { Length: > 0 })
                {
                }
                path = Uri.UnescapeDataString(path.Split('?')[0]).TrimStart('/');
                Requests.Enqueue(path);
                await Send(stream, path);
            }
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // the client has gone; it will ask again
        }
    }

    async Task Send(NetworkStream stream, string path)
    {
        string? file = Folders.Inside(root, path);
        var fault = TakeFault(path);
        if (!File.Exists(file) || fault == Fault.NotFound)
        {
            await SendWhole(stream, "404 Not Found", "<html><body>There is no such page.</body></html>"u8.ToArray());
            return;
        }
        byte[] bytes = await File.ReadAllBytesAsync(file, end.Token);
        switch (fault)
        {
            case Fault.PageWithSuccess:
                await SendWhole(stream, "200 OK", "<html><body>We are sorry. Please come back later.</body></html>"u8.ToArray());
                break;
            case Fault.ServerError:
                await SendWhole(stream, "500 Internal Server Error", "<html><body>Something is broken.</body></html>"u8.ToArray());
                break;
            case Fault.Short:
                await SendWhole(stream, "200 OK", bytes[..(bytes.Length / 2)]);
                break;
            case Fault.Cut or Fault.Stall:
                await SendHead(stream, "200 OK", bytes.Length);
                await stream.WriteAsync(bytes.AsMemory(0, bytes.Length / 2), end.Token);
                if (fault == Fault.Cut)
                    break;
                await Stall(stream);
                await stream.WriteAsync(bytes.AsMemory(bytes.Length / 2), end.Token);
                break;
            default:
                if (fault == Fault.Flipped)
                    bytes[bytes.Length / 2] ^= 1;
                await SendWhole(stream, "200 OK", bytes);
                break;
        }
    }

    /// <summary>Ends early when the client loses patience.</summary>
    async Task Stall(NetworkStream stream)
    {
        Interlocked.Increment(ref stalls);
        await Task.WhenAny(Task.Delay(StallTime, end.Token), stream.ReadAsync(new byte[1], end.Token).AsTask());
    }

    async Task SendWhole(NetworkStream stream, string status, byte[] bytes)
    {
        await SendHead(stream, status, bytes.Length);
        await stream.WriteAsync(bytes, end.Token);
    }

    async Task SendHead(NetworkStream stream, string status, int length) =>
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n"), end.Token);

    Fault? TakeFault(string path)
    {
        foreach (var (name, (fault, times)) in faults)
        {
            if (!path.EndsWith(name, StringComparison.Ordinal) || times <= 0)
                continue;
            faults[name] = (fault, times - 1);
            return fault;
        }
        return null;
    }
}
