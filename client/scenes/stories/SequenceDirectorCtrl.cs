namespace Client;

/// <summary>Beside a sequence player, it tells the game how a story is getting on.</summary>
[InContent, LuaBound]
public sealed class SequenceDirectorCtrl : Component
{
    [LuaHidden] public SequencePlayer? director;
    /// <summary>The story's number; −1 for none.</summary>
    public int id = -1;
    /// <summary>Of these <see cref="SetSequenceByGroup"/> picks one.</summary>
    [LuaHidden] public List<Sequence> timelineAssetGroup = [];

    bool m_isPlaying;

    /// <summary>Told with this component.</summary>
    public event Action<SequenceDirectorCtrl>? PlaybackFinished, PlaybackStarted, PlaybackPaused, PlaybackStopped, PlaybackResume;

    /// <summary>In every frame, with the time and the duration.</summary>
    public event Action<double, double>? Playbacking;

    public bool isPause { get; set; }

    /// <summary>Setting it plays or stops.</summary>
    public bool isPlaying
    {
        get => m_isPlaying;
        set
        {
            m_isPlaying = value;
            if (value)
                Play();
            else
                Stop();
        }
    }

    /// <summary>In seconds.</summary>
    public double Duration => director.IsAlive() ? director.Duration : 0;

    public void Play()
    {
        if (!director.IsAlive())
            return;
        (m_isPlaying, isPause) = (true, false);
        director.Play();
        PlaybackStarted?.Invoke(this);
    }

    public void Stop()
    {
        m_isPlaying = isPause = false;
        if (!director.IsAlive())
            return;
        director.Stop();
        PlaybackStopped?.Invoke(this);
    }

    public void Pause()
    {
        (m_isPlaying, isPause) = (false, true);
        if (!director.IsAlive())
            return;
        director.Pause();
        PlaybackPaused?.Invoke(this);
    }

    public void Resume()
    {
        (m_isPlaying, isPause) = (true, false);
        if (!director.IsAlive())
            return;
        director.Resume();
        PlaybackResume?.Invoke(this);
    }

    /// <summary>Forgets whose story it was; the player goes on.</summary>
    public void Reset()
    {
        m_isPlaying = isPause = false;
        PlaybackFinished = PlaybackStarted = PlaybackPaused = PlaybackStopped = PlaybackResume = null;
        Playbacking = null;
        id = -1;
    }

    /// <summary>Of several with that name the last one counts.</summary>
    public void SetSequenceByGroup(string assetName)
    {
        if (director.IsAlive() && timelineAssetGroup.FindLast(sequence => sequence.Name == assetName) is { } found)
            director.Sequence = found;
    }

    protected override void OnCreated() => director = Object.Get<SequencePlayer>();

    protected override void OnFrame()
    {
        if (!director.IsAlive() || !m_isPlaying)
            return;
        Playbacking?.Invoke(director.Time, director.Duration);
        // whoever heard that may have stopped it
        if (!m_isPlaying || director.Time < director.Duration && !(director.Time == 0 && director.IsPaused))
            return;
        Stop();
        // may destroy this object
        PlaybackFinished?.Invoke(this);
    }
}
