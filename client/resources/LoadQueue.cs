namespace Client;

/// <summary>The loaders that are under way, and those that start together with the next frame.</summary>
sealed class LoadQueue
{
    readonly List<ABLoader> running = [], waiting = [];

    /// <summary>From the first request until all loaders are done.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Of those that started together last.</summary>
    public ABLoadProgress Progress { get; private set; } = new();

    public void Announce() => IsBusy = true;

    public void Start(ABLoader loader)
    {
        running.Add(loader);
        loader.Start();
    }

    public void Wait(ABLoader loader)
    {
        if (!waiting.Contains(loader))
            waiting.Add(loader);
    }

    public void StartWaiting()
    {
        if (waiting.Count == 0)
            return;
        var batch = CListPool<ABLoader>.CreateObject();
        batch.AddRange(waiting);
        waiting.Clear();
        running.AddRange(batch);
        Progress = new ABLoadProgress { totalCount = running.Count };
        foreach (var loader in batch)
            loader.Start();
        CListPool<ABLoader>.ReclaimObject(batch);
    }

    public void End(ABLoader loader)
    {
        running.RemoveAll(current => current == loader);
        (Progress.abLoader, Progress.completeCount) = (loader, Progress.totalCount - running.Count);
        if (running.Count == 0 && waiting.Count == 0)
            IsBusy = false;
    }

    /// <summary>Nobody waits any more. What is on its way comes, also to those who have asked for it since.</summary>
    /// <returns>Those that have not begun.</returns>
    public List<ABLoader> GiveUpWaiting()
    {
        IsBusy = false;
        var givenUp = waiting.FindAll(loader => loader.loadState != E_ABLoadState.Loading);
        waiting.Clear();
        return givenUp;
    }

    /// <summary>Lets go of the loaders that have their bundle already.</summary>
    public List<ABInfo> TakeLoaded()
    {
        var loaded = running.FindAll(loader => loader.abInfo != null).ConvertAll(loader => loader.abInfo!);
        running.RemoveAll(loader => loader.abInfo != null);
        IsBusy = running.Count > 0;
        return loaded;
    }
}
