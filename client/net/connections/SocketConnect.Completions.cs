using System.Net.Sockets;

namespace Client;

/// <summary>What runs on other threads. Each completion belongs to the client that it was started for.</summary>
public sealed partial class SocketConnect
{
    const int MAX_READ = 8192;

    async Task OnConnect(TcpClient client, Task connecting, FrameCutter received)
    {
        string reason = "";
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
            LogUtil.Log($"Socket BeginConnect result:{client.Connected}{reason}");
            if (client.Connected)
                (isSocketDis, ConnectState, isCheckConnectSuccess) = (false, NetConnectState.Connecting, true);
            else
                isCheckConnectFailure = true;
        }
        answer.Arrive();
        if (client.Connected)
            await OnRead(client, received).ConfigureAwait(false);
    }

    /// <summary>Reads until the connection ends.</summary>
    async Task OnRead(TcpClient client, FrameCutter received)
    {
        byte[] byteBuffer = new byte[MAX_READ];
        int count = 0;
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
                OnReceive(client, received, byteBuffer.AsSpan(0, count));
                answer.Arrive();
                await m_networkMgr.Room.ConfigureAwait(false);
            }
        }
        catch (Exception error)
        {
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
            m_networkMgr.EnqueueRecvPacket(packet);
        }
    }

    void OnDisconnected(TcpClient client, DisType cause, string text)
    {
        lock (gate)
        {
            if (client != m_client)
                return;
            LogUtil.Log($"OnDisconnected：{cause}    error:{text}   {m_networkMgr.IsGameServerConnect}");
            if (cause == DisType.Exception)
            {
                Close();
                isBroken = true;
                return;
            }
            isSocketDis = true;
            if (m_networkMgr.IsGameServerConnect)
                isCheckReconnect = true;
        }
        answer.Arrive();
    }

    async Task OnWrite(Task earlier, TcpClient client, byte[] frame)
    {
        await earlier.ConfigureAwait(false);
        try
        {
            await client.GetStream().WriteAsync(frame).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            LogUtil.LogError("OnWrite--->>>" + error.Message);
        }
    }
}
