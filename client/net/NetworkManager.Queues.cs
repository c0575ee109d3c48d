using System.Collections.Concurrent;

namespace Client;

/// <summary>The packets on their way, and those that can be used again. Connections call this from other threads.</summary>
public sealed partial class NetworkManager
{
    readonly PacketQueue m_receiveQueue = new(), m_pushQueue = new();
    readonly ConcurrentQueue<NetPacket> m_freeQueue = new();

    /// <summary>Done when there is room for more packets.</summary>
    internal Task Room => m_receiveQueue.Room;

    /// <summary>A packet to fill; see AddFreeNetPacket.</summary>
    public NetPacket GetFreeNetPacket()
    {
        if (!m_freeQueue.TryDequeue(out var packet))
            return new NetPacket();
        packet.IsFree = false;
        return packet;
    }

    /// <summary>Hands back a packet that nobody reads any more.</summary>
    public void AddFreeNetPacket(NetPacket packet)
    {
        if (packet.IsFree)
            return;
        packet.Reset();
        packet.IsFree = true;
        m_freeQueue.Enqueue(packet);
    }

    /// <summary>Treats a packet as if it had just arrived.</summary>
    public void EnqueueRecvPacket(NetPacket packet) => m_receiveQueue.Enqueue(packet);

    /// <summary>Gives nothing; kept for the scripts.</summary>
    public NetPacket? DequeuePushPacket() => m_pushQueue.Dequeue();

    /// <summary>Gives nothing: packets are not kept for later any more.</summary>
    public NetPacket? CheckFreeNetPacket(int id) => null;

    [LuaHidden]
    public NetPacket? DequeuePacket() => m_receiveQueue.Dequeue();
}
