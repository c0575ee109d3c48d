using System.Security.Cryptography;

namespace Practice;

/// <summary>The way in: version, account, list of servers, gate and common server.</summary>
sealed class LoginService : Service
{
    const uint ProtocolVersion = 1, SessionLength = 24 * 3600;
    const int WrongPassword = 1;

    readonly PracticeServer server;
    readonly World world;

    public LoginService(PracticeServer server, World world)
    {
        (this.server, this.world) = (server, world);
        On(ServerRole.Login, MessageId.Version, CheckVersion);
        On(ServerRole.Login, MessageId.Login, LogIn);
        On(ServerRole.Gate, MessageId.Version, CheckVersion);
        On(ServerRole.Gate, MessageId.EnterGate, EnterGate);
        On(ServerRole.Common, MessageId.EnterCommon, EnterCommon);
        On(ServerRole.Login, MessageId.Heartbeat, Echo);
        On(ServerRole.Gate, MessageId.Heartbeat, Echo);
        On(ServerRole.Common, MessageId.Heartbeat, Echo);
    }

    void CheckVersion(Visitor visitor, ByteBuffer body)
    {
        uint version = body.ReadUInt32();
        if (version != ProtocolVersion)
            throw new InvalidDataException($"the game speaks version {version} of the protocol, not {ProtocolVersion}");
        visitor.Send(MessageId.VersionOk);
    }

    void LogIn(Visitor visitor, ByteBuffer body)
    {
        if (world.Accounts.LogIn(body.ReadString(), body.ReadString()) is not { } session)
        {
            visitor.Send(MessageId.LoginRefused, answer => answer.WriteInt(WrongPassword));
            return;
        }
        visitor.Send(MessageId.LoginOk, answer =>
        {
            answer.WriteUInt32((uint)session);
            answer.WriteUInt32(server.Time + SessionLength);
            answer.WriteString(RandomNumberGenerator.GetHexString(32));
        });
        visitor.Send(MessageId.ServerList, answer => answer.WriteList(new StoredRecord(Records.REGION_INFO)
        {
            ["region_id"] = 1,
            ["region_name"] = "青云",
            ["gate_realm"] = "127.0.0.1",
            ["gate_port"] = server.PortOf(ServerRole.Gate),
            ["comm_realm"] = "127.0.0.1",
            ["comm_port"] = server.PortOf(ServerRole.Common),
        }));
    }

    void EnterGate(Visitor visitor, ByteBuffer body)
    {
        var character = FindCharacter(body);
        visitor.Character = character;
        visitor.Send(MessageId.Time, answer => answer.WriteUInt32(server.Time));
        visitor.Send(MessageId.OwnBrief, character.Brief().Write);
        visitor.SendCharacter(isAnswer: true);
        server.Welcome(visitor);
        visitor.Send(MessageId.LoginComplete);
    }

    void EnterCommon(Visitor visitor, ByteBuffer body)
    {
        visitor.Character = FindCharacter(body);
        visitor.Send(MessageId.CommonEntered);
    }

    void Echo(Visitor visitor, ByteBuffer body)
    {
        ulong clientTime = body.ReadUInt64();
        visitor.Send(MessageId.Heartbeat, answer =>
        {
            answer.WriteUInt64(clientTime);
            answer.WriteUInt64(server.Time);
        });
    }

    Character FindCharacter(ByteBuffer body)
    {
        var session = ShareTypes.ReadGAME_SESSION(body);
        return world.Accounts.Find(session.Get<string>("login")!, session.Get<int>("session")) is { } id
            ? world.Find(id)!
            : throw new InvalidDataException("there is no such session");
    }
}
