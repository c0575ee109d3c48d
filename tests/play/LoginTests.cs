using Practice;

namespace Tests.Play;

/// <summary>The scripts' way into the school, as a player goes it.</summary>
public sealed class LoginTests : IDisposable
{
    readonly PracticeServer server = new(new PracticeOptions { HasOwnClock = true, StartTime = 1_800_000_000 });
    readonly PlayedGame game;
    readonly UIComponent panel;

    public LoginTests()
    {
        game = new PlayedGame(change: options => options.Server = ("127.0.0.1", server.PortOf(ServerRole.Login)));
        game.RunToLogin();
        game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        panel = (UIComponent)PlayedGame.UI("Login/Main")!;
    }

    string State => ((UIText)panel.Child("txtState")!).Text;

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void A_player_gets_in_after_a_wrong_password_and_stays_in_when_connections_break()
    {
        Enter("player", "wrong");
        game.RunUntil(() => State == "账号或密码错误");
        Assert.Same(panel.Child("inputPassword"), Stage.Current.Focus); // to type it again
        Enter("player", "player");
        game.RunUntil(() => State.StartsWith("已连接  青云  "));
        Enter("player", "wrong"); // once too often, which must not throw him out
        game.RunUntil(() => server.Arrivals.Any(arrival => arrival.Id == (int)ProtocolMsgType.MSG_SYSTEM_HEARTBEAT));

        foreach (var role in new[] { ServerRole.Common, ServerRole.Gate })
        {
            int before = Arrived(role);
            server.Drop(role);
            game.RunUntil(() => Arrived(role) > before);
        }
        game.RunUntil(() => PlayedGame.UI("Login/Main") == null);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_server_that_hangs_or_dies_is_told_and_found_again()
    {
        Enter("player", "player");
        game.RunUntil(() => State.StartsWith("已连接"));
        server.IsSilent = true;
        game.RunUntil(() => Tip?.StartsWith("与服务器的连接已断开") == true, 60 * 30);
        server.IsSilent = false;
        game.RunUntil(() => Tip == "已重新连接", 60 * 30);

        server.Dispose();
        game.RunUntil(() => Tip?.StartsWith("与服务器的连接已断开") == true);
        using var next = new PracticeServer(new PracticeOptions
        {
            HasOwnClock = true, LoginPort = server.PortOf(ServerRole.Login),
        });
        game.RunUntil(() => Tip == "已重新连接", 60 * 30);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_server_that_refuses_never_answers_or_hangs_up_is_told()
    {
        server.Refusal = "现在不行";
        Enter("player", "player");
        game.RunUntil(() => State == "现在不行" && PlayedGame.UI("Tip/Wait") == null);
        server.IsSilent = true;
        Enter("player", "player");
        game.RunUntil(() => Tip == "服务器没有应答", 16 * 30);
        Enter("player", "player");
        game.RunUntil(() =>
        {
            server.Drop(ServerRole.Login);
            return Tip == "无法连接服务器";
        });
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_missing_account_or_server_is_a_tip_and_the_panel_stays_usable()
    {
        Enter("", "");
        game.RunUntil(() => Tip == "请输入账号");
        game.RunUntil(() => Tip == null);
        server.Dispose();
        Enter("player", "player");
        game.RunUntil(() => Tip == "无法连接服务器");
        Assert.Null(PlayedGame.UI("Tip/Wait"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_school_that_cannot_be_shown_leads_back_to_the_login()
    {
        Run("DataTableManager.GetAllData('SceneTemplate')[101] = nil");
        Enter("player", "player");
        game.RunUntil(() => PlayedGame.UI("Login/Main") is { } left && left != panel && PlayedGame.TextOf(left).Contains("学校无法打开"));
        Assert.Single(game.Errors, error => error.Contains("no scene 101"));
    }

    /// <summary>Whatever is wrong with one kind of building, the rest of the school is there.</summary>
    [Fact]
    public void Rows_without_their_fields_keep_nobody_out()
    {
        Run("""
            local rows = DataTableManager.GetAllData('BuildingTemplate')
            for id, row in pairs(rows) do
              if row.szBuildName == '炼器坊' then rows[id] = {} end
            end
            for _, name in ipairs { 'ItemTemplate', 'BiologyTemplate', 'ClientTextTemplate' } do
              for id in pairs(DataTableManager.GetAllData(name)) do DataTableManager.GetAllData(name)[id] = {} end
            end
            """);
        Enter("player", "player");
        game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, 900);
        Assert.True(LuaHelper.GetObjectManager()!.GetBuildingGoDict().Count > 5);
        Assert.DoesNotContain(game.Errors, error => error.Contains("Exception")); // it only tells what is missing
    }

    static void Run(string script) => LuaHelper.GetLuaManager()!.Lua!.Run(script);

    /// <summary>How often the game has asked to be let in.</summary>
    int Arrived(ServerRole role) => server.Arrivals.Count(arrival => arrival.Role == role && arrival.Id != (int)ProtocolMsgType.MSG_SYSTEM_HEARTBEAT);

    static string? Tip => PlayedGame.UI("Tip/Main") is { } tip ? PlayedGame.TextOf(tip) : null;

    void Enter(string account, string password)
    {
        ((UITextInput)panel.Child("inputAccount")!).Text = account;
        ((UITextInput)panel.Child("inputPassword")!).Text = password;
        ((UIButton)panel.Child("btnEnter")!).FireClick();
    }
}
