namespace Client;

/// <summary>Plays music and sound effects. Switches and volumes are saved.</summary>
[LuaBound]
public sealed partial class SoundManager : Manager
{
    const string MusicSwitch = "vrek_BackSound", EffectSwitch = "vrek_Sound";
    const string BuiltInFolder = "Sound/";

    readonly Listeners listeners = new();
    readonly Dictionary<string, SoundClip> soundDict = [];
    SoundSource audioSource = null!, soundEffectSource = null!;
    string m_soundVolumeKey = "";

    /// <summary>The music asked for last: a clip that arrives later than its successor's request is not played.</summary>
    string? wantedMusic;

    public string BackSoundVolumeKey => "vrek_BackSoundVolume";
    public string SoundEffectVolumeKey => "vrek_SoundVolume";

    /// <summary>Switching it starts or stops every sound of the scenes.</summary>
    [LuaBound]
    public bool IsCanPlayBackSound
    {
        get => Settings.Get(MusicSwitch, 1) == 1;
        set
        {
            Settings.Set(MusicSwitch, value ? 1 : 0);
            SwitchMusic(value);
            foreach (var source in World.All<SoundSource>())
            {
                if (!value)
                    source.Stop();
                else if (!source.IsPlaying)
                    source.Play();
            }
        }
    }

    /// <summary>Whether the interface can be heard.</summary>
    [LuaBound]
    public bool IsCanPlaySoundEffect
    {
        get => Settings.Get(EffectSwitch, 1) == 1;
        set
        {
            Settings.Set(EffectSwitch, value ? 1 : 0);
            SetInterfaceVolume(value ? EffectVolume : 0);
        }
    }

    float MusicVolume => Settings.Get(BackSoundVolumeKey, 1f);
    float EffectVolume => Settings.Get(m_soundVolumeKey, 1f);

    /// <summary>Changes the music; what plays already goes on.</summary>
    /// <param name="canPlay">False ends the music.</param>
    [LuaBound]
    public void PlayBacksound(string name, bool canPlay)
    {
        wantedMusic = canPlay ? name : null;
        if (canPlay && audioSource.Clip is { } current && name.Contains(current.Name, StringComparison.Ordinal))
            return;
        StartMusic(canPlay ? LoadAudioClip(name, true) : null);
    }

    [LuaBound]
    public void PlayBacksound(SoundClip? clip, bool canPlay)
    {
        wantedMusic = null;
        StartMusic(canPlay ? clip : null);
    }

    /// <summary>Nothing when the clip must be loaded first; it is then played as music as soon as it is there.</summary>
    [LuaBound]
    public SoundClip? LoadAudioClip(string name, bool isMusic)
    {
        if (Get(name) is { } cached)
            return cached;
        if (Assets.BuiltIn<SoundClip>(BuiltInFolder + name) is { } builtIn)
        {
            var copy = (SoundClip)Assets.Copy(builtIn);
            Add(name, copy);
            return copy;
        }
        string bundle = AppConst.soundFileName + (isMusic ? name : "");
        bool isWanted = wantedMusic == name;
        ResManager.LoadAudioAsync(bundle, name, loaded =>
        {
            if (loaded is not SoundClip clip)
                Util.LogError($"SoundManager.LoadAudioClip:Load a not exist soound-->{bundle}   {name}");
            else if (!isWanted || wantedMusic == name)
                StartMusic(clip);
        });
        return null;
    }

    /// <summary>A clip that is there already; otherwise nothing.</summary>
    [LuaBound]
    public SoundClip? GetAudioClip(string name) => Get(name);

    /// <summary>For this run only, and only while there is music.</summary>
    [LuaBound]
    public void SetBacksoundVolume(float volume)
    {
        if (audioSource.Clip != null)
            audioSource.Volume = volume;
    }

    /// <summary>1 lets the music play, 0 stops it. Not saved.</summary>
    /// <param name="state">1 starts the music, 0 stops it; nothing is saved.</param>
    [LuaBound]
    public void IsCanPlayBacksound(int state)
    {
        if (audioSource.Clip != null && state is 0 or 1)
            SwitchMusic(state == 1);
    }

    /// <summary>Reaches every sound of the scenes.</summary>
    [LuaBound]
    public void ChangeBackSoundVolume(float volume)
    {
        Settings.Set(BackSoundVolumeKey, volume);
        foreach (var source in World.All<SoundSource>())
            source.Volume = volume;
    }

    public void Add(string name, SoundClip? clip)
    {
        if (clip != null)
            soundDict.TryAdd(name, clip);
    }

    public SoundClip? Get(string name) => soundDict.GetValueOrDefault(name);

    public void Remove(string name) => soundDict.Remove(name);

    protected override void OnCreated()
    {
        audioSource ??= Object.Add<SoundSource>();
        soundEffectSource ??= Object.Add<SoundSource>();
        m_soundVolumeKey = SoundEffectVolumeKey;
        SetInterfaceVolume(IsCanPlaySoundEffect ? EffectVolume : 0);
    }

    protected override void OnFirstFrame()
    {
        listeners.On<string, bool>(Event_Name.OnPlaySoundEffectAtPoint, PlaySoundAtPoint);
        listeners.On<bool, string>(Event_Name.LoadSceneEnd, OnLoadSceneEnd);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        soundDict.Clear();
        listeners.End();
    }

    void StartMusic(SoundClip? clip)
    {
        audioSource.Stop();
        audioSource.Clip = clip;
        if (clip == null)
            return;
        (audioSource.Loop, audioSource.Volume) = (true, MusicVolume);
        if (IsCanPlayBackSound)
            audioSource.Play();
    }

    void SwitchMusic(bool on)
    {
        if (on && !audioSource.IsPlaying)
            audioSource.Play();
        else if (!on)
            audioSource.Stop();
    }
}
