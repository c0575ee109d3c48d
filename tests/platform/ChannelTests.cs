using Tests.School;

namespace Tests.Platform;

/// <summary>A player who uses the channel, on a desktop where nobody takes money.</summary>
public sealed class ChannelTests : IDisposable
{
    readonly PlayedSchool school = new();

    public void Dispose() => school.Dispose();

    [Fact]
    public void The_channel_logs_a_player_in_and_the_shop_refuses_his_payment()
    {
        school.Click("Login/Main", "btnSdk");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Main") != null && PlayedGame.UI("Loading/Main") == null, 900);
        uint silver = Silver;
        school.Click("MainPanel/Main", "btnShop");
        school.Game.RunUntil(() => PlayedGame.UI("MainPanel/Shop") != null);
        school.Click("MainPanel/Shop", "window/btnBuy");
        ReadTip("这台设备不能付款，没有扣款");
        Assert.Null(PlayedGame.UI("Tip/Wait"));
        school.Pass(2);
        Assert.Equal(silver, Silver);
        Assert.DoesNotContain(school.Server.Arrivals, arrival => arrival.Id == 986);
        Assert.Empty(school.Game.Errors);
    }

    [Fact]
    public void What_was_paid_is_handed_out_once()
    {
        school.Enter();
        uint silver = Silver;
        var phone = PlayedPhone.Start();
        phone.Set("getChannelType", 1);
        Run("Shop.Order(1001)");
        string asked = "";
        school.Game.RunUntil(() => (asked += phone.TakeCalls()).Contains("requestPay(1001|一袋灵石|"));
        phone.Say("onPaySuccess", """{"orderId":"T1"}""");
        ReadTip("购买成功");
        school.Game.RunUntil(() => Silver == silver + 600);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Petals") != null);
        school.Game.RunUntil(() => PlayedGame.UI("Tip/Petals") == null);

        phone.Say("onPaySuccess", """{"orderId":"T1"}""");
        school.Pass(2);
        Assert.Equal(silver + 600, Silver);
    }

    /// <param name="isHeard">The server has handed out the goods, but the game does not hear of it.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_paid_while_the_connection_broke_comes_with_the_next_one(bool isHeard)
    {
        school.Enter();
        uint silver = Silver;
        var phone = PlayedPhone.Start();
        phone.Set("getChannelType", 1);
        Run("Shop.Order(1001)");
        string asked = "";
        school.Game.RunUntil(() => (asked += phone.TakeCalls()).Contains("requestPay(1001|一袋灵石|"));
        if (isHeard)
        {
            school.Server.Mute(Practice.ServerRole.Gate);
            phone.Say("onPaySuccess", """{"orderId":"T1"}""");
            school.Pass(2);
        }
        school.Server.Drop(Practice.ServerRole.Gate);
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("正在重新连接"), 900);
        if (!isHeard)
            phone.Say("onPaySuccess", """{"orderId":"T1"}""");
        school.Game.RunUntil(() => PlayedGame.TextOf(Stage.Current.Root).Contains("购买成功"), 900);
        Assert.Equal(silver + 600, Silver);
        Assert.Null(PlayedGame.UI("Tip/Wait"));
    }

    /// <summary>The player closes the channel's page, and the channel says nothing. What it says later counts all the same.</summary>
    [Fact]
    public void Nobody_waits_for_ever_for_a_channel_that_does_not_answer()
    {
        school.Enter();
        var phone = PlayedPhone.Start();
        phone.Set("getChannelType", 1);
        Run("Shop.Order(1001)");
        string asked = "";
        school.Game.RunUntil(() => (asked += phone.TakeCalls()).Contains("requestPay(1001|一袋灵石|"));
        school.Pass(9);
        Assert.NotNull(PlayedGame.UI("Tip/Wait"));
        phone.Say("onActivityResume", "");
        school.Pass(9);
        Assert.Null(PlayedGame.UI("Tip/Wait"));
        phone.Say("onPaySuccess", """{"orderId":"T1"}""");
        ReadTip("购买成功");
    }

    [Fact]
    public void A_player_whose_token_never_comes_can_ask_again()
    {
        var never = new TaskCompletionSource(); // kept: with it would go the server's end of the connection
        using var server = new LocalServer((_, _) => never.Task);
        var phone = PlayedPhone.Start();
        for (int i = 0; i < 2; i++)
        {
            phone.Say("GetWXToken", server.Address);
            App.RunFrames(2);
            Assert.Contains("微信授权中", PlayedGame.TextOf(PlayedGame.UI("Tip/Wait")!));
            App.EndOutside(); // the time passes without waiting for the answer
            App.RunFrames(21 * 30);
            App.BeginOutside();
            ReadTip("微信授权失败");
            Assert.Null(PlayedGame.UI("Tip/Wait"));
        }
    }

    [Fact]
    public void A_failed_channel_login_does_not_end_the_day()
    {
        school.Enter();
        PlayedPhone.Start().Say("onLoginFailed", """{"msg":""}""");
        school.Pass(2);
        Assert.Null(PlayedGame.UI("Tip/Wait"));
        Assert.NotNull(PlayedGame.UI("MainPanel/Main"));
    }

    static uint Silver => Convert.ToUInt32(Run("return MainCharData.silver")![0]);

    static object?[]? Run(string script) => LuaHelper.GetLuaManager()!.Lua!.Run(script);

    void ReadTip(string text) => school.Game.RunUntil(() => PlayedGame.UI("Tip/Main") is { } tip && PlayedGame.TextOf(tip).Contains(text));
}
