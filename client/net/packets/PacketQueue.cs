using System.Collections.Concurrent;

namespace Client;

/// <summary>
/// Packets on their way from the connections to the main thread. Whoever fills it waits for <see cref="Room"/> in between:
/// while too much lies here the servers are read no further.
/// </summary>
sealed class PacketQueue
{
    internal const int MostPackets = 2048;
    internal const long MostBytes = 8 << 20;

    readonly ConcurrentQueue<NetPacket> packets = new();
    long bytesIn, bytesOut; // each side writes its own, which costs less than a lock or a number that both change
    TaskCompletionSource? full;

    public int Count => packets.Count;

    /// <summary>Done at once, or when half of what lies here has been taken.</summary>
    public Task Room
    {
        get
        {
            if (IsBelow(1))
                return Task.CompletedTask;
            var waiting = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            return (Interlocked.CompareExchange(ref full, waiting, null) ?? waiting).Task;
        }
    }

    public void Enqueue(NetPacket packet)
    {
        Interlocked.Add(ref bytesIn, packet.BodyLength);
        packets.Enqueue(packet);
    }

    /// <summary>The oldest packet; nothing when there is none. For the main thread.</summary>
    public NetPacket? Dequeue()
    {
        if (packets.TryDequeue(out var packet))
            Volatile.Write(ref bytesOut, bytesOut + packet.BodyLength);
        if (Volatile.Read(ref full) != null && IsBelow(2))
            Interlocked.Exchange(ref full, null)?.SetResult();
        return packet;
    }

    bool IsBelow(int part) =>
        packets.Count <= MostPackets / part && Volatile.Read(ref bytesIn) - Volatile.Read(ref bytesOut) <= MostBytes / part;
}
