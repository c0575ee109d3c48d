namespace Tests.Startup;

public class StartTests
{
    [Fact]
    public void The_game_comes_up_from_splash_to_login()
    {
        using var game = new PlayedGame();
        game.RunToLogin();
        App.RunFrames(30);
        Assert.Empty(game.Errors);
        Assert.NotNull(PlayedGame.UI("Login/Main"));
    }
}
