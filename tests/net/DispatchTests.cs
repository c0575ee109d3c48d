using Tests.Protocol;

namespace Tests.Net;

/// <summary>What becomes of packets once they are here.</summary>
public class DispatchTests : NetworkTest
{
    [Fact]
    public void A_frame_handles_ten_packets_in_order()
    {
        Receive(25);
        var numbers = new List<string>();
        foreach (int expected in (int[])[10, 10, 5, 0])
        {
            App.RunFrames(1);
            string[] calls = TakeCalls().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            Assert.Equal(expected, calls.Length);
            numbers.AddRange(calls.Select(call => call.Split(' ')[^1]));
        }
        Assert.Equal(Enumerable.Range(1000, 25).Select(id => id.ToString()), numbers);

        Network.packetCntFrame = 0;
        Receive(1);
        App.RunFrames(3);
        Assert.Equal("", TakeCalls());
    }

    [Fact]
    public void The_end_of_a_session_drops_what_still_waits()
    {
        Receive(7);
        MsgEvent.Broadcast(Event_Name.ClearAllData);
        Assert.Equal("OnDisconnect", TakeCalls());
        App.RunFrames(2);
        Assert.Equal("", TakeCalls());
        Assert.All(Enumerable.Range(0, 7).Select(_ => Network.GetFreeNetPacket()), packet =>
            Assert.True(packet.ID >= 1000 && packet.ByteBuffer.Length == 0));
        Assert.Equal(0, Network.GetFreeNetPacket().ID);
    }

    [Fact]
    public void A_packet_handed_back_twice_is_free_once()
    {
        var packet = new NetPacket(5);
        Network.AddFreeNetPacket(packet);
        Network.AddFreeNetPacket(packet);
        Assert.Same(packet, Network.GetFreeNetPacket());
        Assert.NotSame(packet, Network.GetFreeNetPacket());
    }

    /// <summary>Old stream, mask and values; then the merged stream, the changed fields and what the scripts hear.</summary>
    [Theory]
    [InlineData(3, 9, "01 00 05", "02 00 07 00 00 00 09 00 00 00", "7 2 9", "0,2")]
    [InlineData(3, 1, "01 00 02", "01 00 07 00 00 00", "1 7 3", "1")]
    [InlineData(3, 1, "01 00 05", "02 00 07 00 00 00 09 00 00 00", "7 2 9", "0,2")]
    [InlineData(3, 9, "01 00 07", "01 00 07 00 00 00", "7 2 3", "0")] // fewer values than bits: the old ones stay
    [InlineData(9, 9, "02 00 00 01", "01 00 07 00 00 00", "1 2 3 4 5 6 7 8 7", "8")]
    public void Changes_of_the_main_character_are_merged(int fields, int withNumber, string mask, string values, string merged, string changed)
    {
        Scripts.Run($"character = {{{string.Join(',', Enumerable.Range(1, fields))}}} withNumber = {withNumber} name = '玄月'");
        Update($"00 00 00 00 00 00 00 00 {fields:X2} 00 00 00 {mask} {values} 00 00 00");
        Assert.Equal((merged, $"ReadFromStream {changed}"), (Global("table.concat(character, ' ')"), TakeCalls()));
        Assert.Equal("玄月", QVGlobalData.Instance.charName);
        Assert.Equal(withNumber < fields ? 16.0 : null, Global("number"));
    }

    [Fact]
    public void A_broken_update_concerns_no_other()
    {
        Scripts.Run("character = {1, 2, 3} withNumber = 9");
        Update("00 00 00 00 00 00 00 00 03 00 00 00 01 00 05 02 00 07 00 00 00");
        Assert.Contains("Protocol Id:0  Error", Assert.Single(Errors));
        Update("00 00 00 00 00 00 00 00 03 00 00 00 01 00 02 01 00 08 00 00 00 00 01 00");
        Assert.Equal(("1 8 3", "ReadFromStream 1\nRemoveEnterReqPacket 920"), (Global("table.concat(character, ' ')"), TakeCalls()));
    }

    [Fact]
    public void A_session_keeps_all_its_bits()
    {
        Scripts.Run("function Game.OnReqAuthGateServerLogin(session, account) gate = ('%.0f %s'):format(session, account) end");
        Network.ServerType = NetServerType.Login;
        Network.ConnectState = NetConnectState.Connecting;
        Util.SetString("UserAccount", "player");
        Receive(901, "FF FF FF FF 00 00 00 00 01 00 61");
        App.RunFrames(1);
        Assert.Equal(-1, Util.GetInt("UserLoginSession"));

        Network.ServerType = NetServerType.Gate;
        Network.ConnectState = NetConnectState.RecvData;
        TakeCalls();
        Receive(905, "");
        App.RunFrames(1);
        Assert.Equal("OnSocket 4 0 905", TakeCalls());

        Network.ConnectState = NetConnectState.Connecting;
        Receive(905, "");
        App.RunFrames(1);
        Assert.Equal(("4294967295 player", ""), (Global("gate"), TakeCalls()));
    }

    void Update(string body)
    {
        Receive(920, body);
        App.RunFrames(1);
    }

    void Receive(int count)
    {
        for (int i = 0; i < count; i++)
            Receive(1000 + i, "01 02 03");
    }

    void Receive(int id, string body)
    {
        var packet = Network.GetFreeNetPacket();
        packet.ID = id;
        packet.WriteRecvBytes(Hex.Bytes(body));
        Network.EnqueueRecvPacket(packet);
    }
}
