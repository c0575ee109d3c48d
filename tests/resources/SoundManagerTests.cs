using Tests.Sound;

namespace Tests.Resources;

public class SoundManagerTests : ResourceTest
{
    readonly SoundSource music, effects;

    public SoundManagerTests()
    {
        music = World.Find("GameManager")!.All<SoundSource>()[0];
        effects = World.Find("GameManager")!.All<SoundSource>()[1];
        Pack("BuildABs/Sound/", [], ("hit.wav", SoundTests.Wav(0.2f)), ("shot.wav", SoundTests.Wav(0.2f)));
        Pack("BuildABs/Sound/calm", [], ("calm.wav", SoundTests.Wav(1)));
        Pack("BuildABs/Sound/war", [], ("war.wav", SoundTests.Wav(1)));
        Start();
    }

    static SoundManager Sounds => AppFacade.Instance.GetManager<SoundManager>("SoundManager")!;

    static int CountAtCamera => World.All<SoundSource>().Count(source => source.Object.Name.StartsWith("Sound "));

    [Fact]
    public void Music_loops_and_goes_on_when_asked_for_again()
    {
        Sounds.PlayBacksound("calm", true);
        Assert.Null(music.Clip);
        App.RunFrames(60);
        Assert.True(music is { IsPlaying: true, Loop: true, Clip.Name: "calm" });
        var clip = music.Clip;
        Sounds.PlayBacksound("calm_night", true);
        App.RunFrames(10);
        Assert.Same(clip, music.Clip);
        Sounds.PlayBacksound("calm", false);
        Assert.Null(music.Clip);
    }

    [Fact]
    public void Only_the_music_asked_for_last_is_played()
    {
        Sounds.PlayBacksound("war", true);
        Sounds.PlayBacksound("calm", true);
        App.RunFrames(10);
        Assert.Equal("calm", music.Clip!.Name);
        Sounds.PlayBacksound("war", true);
        Sounds.PlayBacksound("war", false);
        App.RunFrames(10);
        Assert.Null(music.Clip);
        Sounds.PlayBacksound("none", true);
        App.RunFrames(10);
        Assert.Contains("SoundManager.LoadAudioClip:Load a not exist soound-->BuildABs/Sound/none   none", Errors.Single());
    }

    [Fact]
    public void Switches_and_volumes_are_kept()
    {
        Assert.True(Sounds.IsCanPlayBackSound && Sounds.IsCanPlaySoundEffect);
        Sounds.PlayBacksound("calm", true);
        App.RunFrames(10);
        Sounds.IsCanPlayBackSound = false;
        Assert.False(music.IsPlaying);
        Sounds.ChangeBackSoundVolume(0.25f);
        Sounds.PlayBacksound("war", true);
        App.RunFrames(10);
        Assert.True(music is { IsPlaying: false, Clip.Name: "war", Volume: 0.25f });
        Sounds.IsCanPlayBackSound = true;
        Assert.True(music.IsPlaying);

        Sounds.ChangeSoundEffectVolume(0.5f);
        Sounds.IsCanPlaySoundEffect = false;
        Assert.Equal((0f, 0f), (UIDefaults.ButtonVolume, Stage.Current.Volume));
        Assert.Equal((0, 0.5f), (Settings.Get("vrek_Sound", 1), Settings.Get("vrek_SoundVolume", 1f)));
        Sounds.IsCanPlaySoundEffect = true;
        Assert.Equal(0.5f, UIDefaults.ButtonVolume);
    }

    [Fact]
    public void Effects_are_heard_at_the_camera_and_forgotten_with_the_scene()
    {
        App.RunFrames(1);
        MsgEvent.Broadcast(Event_Name.OnPlaySoundEffectAtPoint, "hit", false);
        MsgEvent.Broadcast(Event_Name.OnPlaySoundEffectAtPoint, "shot", false);
        App.RunFrames(4);
        Assert.Equal(2, CountAtCamera);
        Assert.Equal(("hit", "shot"), (Sounds.GetAudioClip("hit")!.Name, Sounds.GetAudioClip("shot")!.Name));
        App.RunFrames(10);
        Assert.Equal(0, CountAtCamera);

        Sounds.PlayAudioClip(Sounds.GetAudioClip("hit"));
        Assert.True(effects.IsPlaying);
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, "m101");
        Assert.Null(Sounds.GetAudioClip("hit"));
        Assert.False(Resources.IsABLoadComplete("BuildABs/Sound/"));
        Sounds.IsCanPlaySoundEffect = false;
        Sounds.PlaySoundAtPoint("hit", false);
        App.RunFrames(5);
        Assert.False(Resources.IsABLoadComplete("BuildABs/Sound/"));
    }
}
