/*
 * Runs the asynchronous half of a connection: OnConnect waits for the socket and then starts
 * OnRead, whose bytes OnReceive cuts into packets and queues, while OnWrite chains the sends. The
 * connecting and reading side compares its client with m_client, so that work begun for a replaced
 * connection stops. Flags that must agree with Close are set under the gate. The number of the
 * question is read before an answer becomes visible and given to Arrive afterwards, outside the
 * gate.
 */
using System.Net.Sockets;

namespace Client;

/// <summary>What runs on other threads. Each completion belongs to the client that it was started for.</summary>
public sealed partial class SocketConnect
{
    const int MAX_READ = 8192;

    async Task OnConnect(TcpClient client, Task connecting, FrameCutter received)
    {
        string reason = "";
        int question;
        try
        {
            await connecting.ConfigureAwait(false);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            reason = "   " + error.Message;
        }
        lock (gate)
        {
            if (client != m_client)
                return;
            // Read before the flags are set, because the main thread may send as soon as it sees
            // them. If this is 1 and a send makes it 2, Arrive(1) leaves the newer wait standing.
            question = answer.Question;
            LogUtil.Log($"Socket BeginConnect result:{client.Connected}{reason}");
            if (client.Connected)
                (isSocketDis, ConnectState, isCheckConnectSuccess) = (false, NetConnectState.Connecting, true);
            else
                isCheckConnectFailure = true;
        }
        answer.Arrive(question);
        if (client.Connected)
            await OnRead(client, received).ConfigureAwait(false);
    }

    /// <summary>Reads until the connection ends.</summary>
    async Task OnRead(TcpClient client, FrameCutter received)
    {
        byte[] byteBuffer = new byte[MAX_READ];
        int count = 0, question = 0;
        bool isWhole = true; // whatever the server says at once counts as one answer
        try
        {
            var stream = client.GetStream();
            while (client == m_client)
            {
                count = await stream.ReadAsync(byteBuffer).ConfigureAwait(false);
                if (client != m_client)
                    return;
                if (count < 1)
                {
                    OnDisconnected(client, DisType.Disconnect, $"bytesRead < 1,ReadLength：{count}   {client.Connected}");
                    return;
                }
                // A burst longer than the buffer keeps the question of its first part: 20000 bytes
                // may come as 8192, 8192 and 3616, and only the last read, with nothing left
                // available, reports the answer.
                if (isWhole)
                    question = answer.Question;
                OnReceive(client, received, byteBuffer.AsSpan(0, count));
                isWhole = client.Available == 0;
                if (isWhole)
                    answer.Arrive(question);
                // Holds back the next read while the queue is full.
                await m_networkMgr.Room.ConfigureAwait(false);
            }
        }
        catch (Exception error)
        {
            // Closing from this side makes a pending read throw too; that is no failure to report.
            if (client != m_client)
                return;
            LogUtil.Log($"Socket Client :{client}  ReadLength:{count}");
            OnDisconnected(client, DisType.Exception, error.Message);
        }
    }

    void OnReceive(TcpClient client, FrameCutter received, ReadOnlySpan<byte> bytes)
    {
        hasSpoken = true;
        received.Add(bytes);
        while (client == m_client && received.Next(out int id, out var body))
        {
            var packet = m_networkMgr.GetFreeNetPacket();
            packet.ID = id;
            packet.WriteRecvBytes(body);
            packet.State = NetPacketState.Success;
            packet.ErrorMsg = "";
            packet.RecvTime = Clock.LocalTime;
            // Comes last, since the main thread may take the packet at once.
            m_networkMgr.EnqueueRecvPacket(packet);
        }
    }

    void OnDisconnected(TcpClient client, DisType cause, string text)
    {
        int question;
        lock (gate)
        {
            // Tested again under the gate, as Close may have run since the caller looked.
            if (client != m_client)
                return;
            question = answer.Question;
            LogUtil.Log($"OnDisconnected：{cause}    error:{text}   {m_networkMgr.IsGameServerConnect}");
            if (cause == DisType.Exception)
            {
                // The gate may be entered again by the thread that holds it. Close clears
                // isBroken, so the flag is set after it, and Close also ends the wait for an
                // answer.
                Close();
                isBroken = true;
                return;
            }
            isSocketDis = true;
            if (m_networkMgr.IsGameServerConnect)
                isCheckReconnect = true;
        }
        answer.Arrive(question);
    }

    async Task OnWrite(Task earlier, TcpClient client, byte[] frame)
    {
        // Each write awaits the one before, which keeps the frames whole and in order.
        await earlier.ConfigureAwait(false);
        try
        {
            // A client closed meanwhile throws ObjectDisposedException, which is an
            // InvalidOperationException, so it is logged below and the next write in the chain
            // still runs.
            await client.GetStream().WriteAsync(frame).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            LogUtil.LogError("OnWrite--->>>" + error.Message);
        }
    }
}
