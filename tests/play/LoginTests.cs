namespace Tests.Play;

/// <summary>The scripts' way into the school, as a player goes it.</summary>
public sealed class LoginTests : IDisposable
{
    readonly PlayedGame game = new();
    readonly UIComponent panel;

    public LoginTests()
    {
        game.RunToLogin();
        game.RunUntil(() => PlayedGame.UI("Login/Main") != null);
        panel = (UIComponent)PlayedGame.UI("Login/Main")!;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Without_an_account_a_tip_asks_for_it()
    {
        Enter("", "");
        game.RunUntil(() => PlayedGame.UI("Tip/Main") is { } tip && PlayedGame.TextOf(tip) == "请输入账号");
        game.RunUntil(() => PlayedGame.UI("Tip/Main") == null);
        Assert.Empty(game.Errors);
    }

    void Enter(string account, string password)
    {
        ((UITextInput)panel.Child("inputAccount")!).Text = account;
        ((UITextInput)panel.Child("inputPassword")!).Text = password;
        ((UIButton)panel.Child("btnEnter")!).FireClick();
    }
}
