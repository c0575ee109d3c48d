namespace Client;

// Sounds that are heard once.
public sealed partial class SoundManager
{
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
        float volume = EffectVolume;
        if (Get(soundName) is { } cached)
        {
            PlayAtCamera(cached, volume);
            return;
        }
        ResManager.LoadAudioAsync(AppConst.soundFileName + (isUISound ? soundName : ""), soundName, loaded =>
        {
            if (loaded is not SoundClip clip)
                return;
            PlayAtCamera(clip, volume);
            Add(soundName, clip);
        });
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

    static void PlayAtCamera(SoundClip clip, float volume) =>
        SoundSource.PlayAt(clip, Camera.Main.OrNull()?.Transform.Position ?? Vector3.Zero, volume);

    static void SetInterfaceVolume(float volume) => UIDefaults.ButtonVolume = Stage.Current.Volume = volume;
}
