using Client;

namespace Tests.Play;

public sealed class MusicTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("home-").FullName;

    public void Dispose() => Directory.Delete(home, recursive: true);

    static SoundSource Music => LuaHelper.GetSoundManager()!.Object.Get<SoundSource>()!;

    [Fact]
    public void The_login_has_music_until_the_player_switches_it_off_for_good()
    {
        // what an older version left in the cache must not be played
        Files.Replace($"{home}/vrek/AssetBundles/buildabs.sound.music_login.ab", "old");
        using (var game = new PlayedGame(home))
        {
            game.RunToLogin();
            game.RunUntil(() => Music.IsPlaying);
            Assert.Equal("music_login", Music.Clip!.Name);
            LuaHelper.GetSoundManager()!.IsCanPlayBackSound = false;
            LuaHelper.GetSoundManager()!.IsCanPlaySoundEffect = false;
        }
        using (var game = new PlayedGame(home))
        {
            game.RunToLogin();
            game.RunUntil(() => Music.Clip != null);
            App.RunFrames(10);
            Assert.False(Music.IsPlaying);
            Assert.Equal(0, Stage.Current.Volume);
            Assert.Empty(game.Errors);
        }
    }
}
