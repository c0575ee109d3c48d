namespace Client;

// Sounds that are heard once.
public sealed partial class SoundManager
{
    /// <summary>What began to sound in this frame. Once more would only be louder: a blow that strikes fifty is one crash.</summary>
    readonly List<SoundClip> begun = [];
    int begunIn;

    /// <summary>Cuts off the one before.</summary>
    [LuaBound]
    public void PlayAudioClip(SoundClip? clip)
    {
        if (!IsCanPlaySoundEffect || clip?.IsUnloaded == true)
            return;
        soundEffectSource.Stop();
        (soundEffectSource.Clip, soundEffectSource.Volume) = (clip, EffectVolume);
        soundEffectSource.Play();
    }

    /// <summary>At the main camera, so that it is heard as it is.</summary>
    /// <param name="isUISound">Sounds of the interface have a bundle each, all others share one.</param>
    [LuaBound]
    public void PlaySoundAtPoint(string soundName, bool isUISound)
    {
        if (!IsCanPlaySoundEffect || string.IsNullOrEmpty(soundName))
            return;
        if (Get(soundName) is { } cached)
            PlayAtCamera(cached, EffectVolume);
        else
            LoadAndPlay(soundName, isUISound, EffectVolume);
    }

    /// <summary>Heard by the interface whether effects are on or off.</summary>
    [LuaBound]
    public void ChangeSoundEffectVolume(float volume)
    {
        Settings.Set(SoundEffectVolumeKey, volume);
        SetInterfaceVolume(volume);
    }

    /// <summary>The effects of a scene live as long as it does.</summary>
    public void OnLoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        if (!bReloadScene)
            return;
        soundDict.Clear();
        ResManager.RemoveAssetBundle(AppConst.soundFileName);
    }

    void LoadAndPlay(string soundName, bool isUISound, float volume) =>
        ResManager.LoadAudioAsync(AppConst.soundFileName + (isUISound ? soundName : ""), soundName, loaded =>
        {
            if (loaded is not SoundClip clip)
                return;
            PlayAtCamera(clip, volume);
            Add(soundName, clip);
        });

    void PlayAtCamera(SoundClip clip, float volume)
    {
        if (begunIn != Clock.Frame)
            begun.Clear();
        begunIn = Clock.Frame;
        if (begun.Contains(clip))
            return;
        begun.Add(clip);
        SoundSource.PlayAt(clip, Camera.Main.OrNull()?.Transform.Position ?? Vector3.Zero, volume);
    }

    static void SetInterfaceVolume(float volume) => UIDefaults.ButtonVolume = Stage.Current.Volume = volume;
}
