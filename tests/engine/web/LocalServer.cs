using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>Answers each connection on loopback with what the test says, byte for byte, and keeps what it was sent.</summary>
sealed class LocalServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<NetworkStream, string, Task> answer;

    public LocalServer(Func<NetworkStream, string, Task> answer)
    {
        this.answer = answer;
        listener.Start();
        Task.Run(Serve);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
    public string Received { get; private set; } = "";

    /// <summary>The connection ends with the answer, and the client must know: it would send the next request the same way.</summary>
    public static LocalServer With(string answer) => new((stream, _) =>
        stream.WriteAsync(Encoding.UTF8.GetBytes(answer.Replace("\r\n\r\n", "\r\nConnection: close\r\n\r\n"))).AsTask());

    public void Dispose() => listener.Dispose();

    async Task Serve()
    {
        try
        {
            while (true)
            {
                using var client = await listener.AcceptTcpClientAsync();
                var stream = client.GetStream();
                Received = await ReadRequest(stream);
                await answer(stream, Received);
            }
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or IOException)
        {
        }
    }

    static async Task<string> ReadRequest(NetworkStream stream)
    {
        var text = new StringBuilder();
        byte[] buffer = new byte[8192];
        while (!IsWhole(text.ToString()))
        {
            int count = await stream.ReadAsync(buffer);
            if (count == 0)
                break;
            text.Append(Encoding.UTF8.GetString(buffer, 0, count));
        }
        return text.ToString();
    }

    static bool IsWhole(string request)
    {
        int end = request.IndexOf("\r\n\r\n", StringComparison.Ordinal);
        if (end < 0)
            return false;
        string length = request[..end].Split("\r\n").FirstOrDefault(line => line.StartsWith("Content-Length:", StringComparison.Ordinal)) ?? ":0";
        return Encoding.UTF8.GetByteCount(request) - Encoding.UTF8.GetByteCount(request[..(end + 4)]) >= int.Parse(length.Split(':')[1]);
    }
}
