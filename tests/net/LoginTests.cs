using Practice;

namespace Tests.Net;

/// <summary>Client and practice server in one process.</summary>
public sealed class LoginTests : NetworkTest
{
    readonly PracticeServer server = new(new PracticeOptions { HasOwnClock = true, StartTime = 1_000_000 });

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }

    [Fact]
    public void A_player_comes_from_the_password_into_the_game()
    {
        LogIn();
        Assert.Equal(1_000_000.0, Global("serverTime"));
        Assert.Equal(("青云", 10001u, "青云", 1), (Global("name"), QVGlobalData.Instance.charOid, QVGlobalData.Instance.charName, QVGlobalData.Instance.schoolLevel));
        Assert.Equal("10001 1 0 5000 3000 0 1 1", Global("table.concat(character, ' ')"));
        Assert.Equal("""
            OnSocket 2 0 901
            OnSocket 4 0 904
            OnSocket 2 0 915
            OnSocket 2 0 930
            ReadFromStream 0,1,2,3,4,5,6,7
            RemoveEnterReqPacket 920
            OnSocket 2 0 940
            OnSocket 2 0 950
            OnSocket 2 0 956
            OnSocket 2 0 990
            OnSocket 2 0 967
            OnSocket 2 0 939
            """, TakeCalls().Replace("\nOnSocket 2 0 916", "")); // from another connection, at any moment
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_wrong_password_is_refused_and_the_next_try_works()
    {
        Util.SetString("UserPassword", "wrong");
        Connect();
        Until(() => Heard(912));
        Util.SetString("UserPassword", "player");
        Connect();
        Until(() => Heard(939));
    }

    [Fact]
    public void A_lost_server_is_told_once_and_can_be_entered_again()
    {
        LogIn();
        TakeCalls();
        server.Drop(ServerRole.Gate);
        Until(() => !Network.IsGameServerConnect);
        App.RunFrames(5);
        Assert.Equal("OnDisconnect", TakeCalls());
        Assert.Equal((NetServerType.None, false, false), (Network.ServerType, Network.IsAuthLoginSuccess, Network.IsCommonServerConnect));
        LogIn();
    }

    [Fact]
    public void A_lost_common_server_is_asked_for_again_while_the_gate_is_up()
    {
        LogIn();
        TakeCalls();
        server.Drop(ServerRole.Common);
        Until(() => !Network.IsCommonServerConnect);
        App.RunFrames(5);
        Assert.Equal("StartConnectCommonServer", TakeCalls());

        Network.SendConnect(NetServerType.Comm, "localhost", server.PortOf(ServerRole.Common));
        Until(() => Heard(916));
        server.SendBytes(ServerRole.Common, new byte[16]); // no frame: the connection is given up from this side
        Until(() => TakeCalls().Contains("StartConnectCommonServer"));
        Assert.True(Network.IsGameServerConnect);
    }

    void LogIn()
    {
        Connect();
        Until(() => Heard(939) && Heard(916));
    }

    void Connect()
    {
        Util.SetString("UserAccount", "player");
        Network.SendConnect(NetServerType.Login, "127.0.0.1", server.PortOf(ServerRole.Login));
    }

    bool Heard(int id) => (bool)Global($"table.concat(calls, '\\n'):find(' {id}') ~= nil")!;
}
