using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Bench;

/// <summary>Small messages from a loopback connection into packets, as fast as one thread hands them back.</summary>
static class FrameBench
{
    const int FramesInBlock = 4096;
    const double Seconds = 3;

    public static int Run(string[] arguments)
    {
        App.Start(new EngineOptions { Form = RunForm.Headless });
        EngineLog.Enabled = false;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var network = new SceneObject("Network").Add<NetworkManager>();
        network.SendConnect(NetServerType.Gate, "127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        using var server = listener.AcceptTcpClient();
        var sender = new Thread(() => Flood(server)) { IsBackground = true };
        sender.Start();

        Measure(network); // warms up: compiled code and a full pool
        var (count, bytes, seconds) = Measure(network);
        Console.WriteLine($"{count / seconds / 1e6:0.00} million frames a second, {(double)bytes / count:0.000} bytes allocated for each");
        App.Stop();
        sender.Join();
        return 0;
    }

    static (long Count, long Bytes, double Seconds) Measure(NetworkManager network)
    {
        long count = 0, before = GC.GetTotalAllocatedBytes(precise: true);
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed.TotalSeconds < Seconds)
        {
            for (int i = 0; i < 1000 && network.DequeuePacket() is { } packet; i++, count++)
                network.AddFreeNetPacket(packet);
        }
        return (count, GC.GetTotalAllocatedBytes(precise: true) - before, watch.Elapsed.TotalSeconds);
    }

    static void Flood(TcpClient server)
    {
        var body = new ByteBuffer { packetID = 31 };
        body.WriteUInt64(1);
        byte[] block = [.. Enumerable.Repeat(body.ToBytes(), FramesInBlock).SelectMany(frame => frame)];
        try
        {
            while (true)
                server.GetStream().Write(block);
        }
        catch (IOException)
        {
            // The client has had enough.
        }
    }
}
