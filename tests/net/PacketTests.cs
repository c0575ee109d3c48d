using Tests.Protocol;

namespace Tests.Net;

public class PacketTests : EngineTest
{
    [Fact]
    public void Known_messages_have_a_body_of_named_values()
    {
        var packet = PacketFactory.Create(ProtocolMsgType.MSG_AUTH_LOGIN_OK)!;
        packet.WriteParameter(new PacketParam { ["m_sessionkey"] = 5u, ["m_expire_time"] = 6u });
        Assert.Equal("1A 00 85 03 00 00 00 00 00 00 00 00 00 00 00 00 05 00 00 00 06 00 00 00 00 00", Hex.Text(packet.GetRequesetData()));
        packet.ByteBuffer.ResetPosition();
        var result = packet.GetResponseData();
        Assert.Equal((5u, ""), (result.Get<uint>("m_sessionkey"), result.Get<string>("m_token")));
        Assert.Same(result, packet.GetResponseData());
        Assert.False(packet.TryDecodePacket()); // all has been read

        var list = PacketFactory.Create(904)!;
        Assert.Equal((typeof(Packet_RegionServerList), 904), (list.GetType(), list.ID));
        list.WriteRecvBytes(Hex.Bytes("01 00 0C 00 00 00 02 00 67 31 20 03 00 00 21 03 01 00 2C 01 00 00"));
        Assert.Equal("g1", list.GetResponseData().Get<PacketResult>("m_regions_0")!.Get<string>("gate_realm"));

        Assert.Null(PacketFactory.Create(1000));
        Assert.EndsWith("Not found protocol map name: 1000", Assert.Single(Errors));
    }

    [Fact]
    public void A_body_carries_its_packets_number()
    {
        var packet = new NetPacket(31);
        Assert.Equal(31, packet.ByteBuffer.packetID);
        packet.ID = 905;
        Assert.Equal(905, packet.ByteBuffer.packetID);
        packet.WriteRecvBytes([1, 2]);
        packet.Reset();
        Assert.Equal((905, 0L), (packet.ID, packet.ByteBuffer.Length));
    }
}
