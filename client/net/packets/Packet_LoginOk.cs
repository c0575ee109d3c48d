/*
 * Lays out the login answer as session key, expiry time and token, of which the key and the token
 * are marked secret.
 */
namespace Client;

public sealed class Packet_LoginOk(ProtocolMsgType type) : KnownPacket(type, Body)
{
    static readonly RecordLayout Body = new("LoginOk",
        new RecordField("m_sessionkey", WireType.UInt32, IsSecret: true),
        new RecordField("m_expire_time", WireType.UInt32),
        new RecordField("m_token", WireType.String, IsSecret: true));

    public Packet_LoginOk() : this(ProtocolMsgType.MSG_AUTH_LOGIN_OK)
    {
    }
}
