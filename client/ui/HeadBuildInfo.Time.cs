namespace Client;

// How long the work on the building still takes.
public sealed partial class HeadBuildInfo
{
    bool IsCounting => IsCallPending(nameof(CountBuildTime));

    /// <summary>Starts the countdown with what it had last.</summary>
    public void StartBuildTime() => StartBuildTime(work.CompleteTime, work.Seconds);

    /// <param name="completeTime">In the server's time.</param>
    /// <param name="finishTime">How many seconds all of it takes.</param>
    public void StartBuildTime(int completeTime, int finishTime)
    {
        if (finishTime < 1)
            return;
        m_infoTypeCtrl.SelectedIndex = TimePage;
        work.Start(completeTime, finishTime);
        bool isOver = work.IsOver;
        CountBuildTime();
        if (!isOver && !IsCounting)
            CallEvery(nameof(CountBuildTime), 1, 1);
    }

    /// <summary>Ends the countdown and shows the name.</summary>
    public void StopBuildTime()
    {
        CancelCalls(nameof(CountBuildTime));
        if (tempBuildData is not { IsDecoration: true } build)
            ShowInfoTip();
        else if (!QVGlobalData.Instance.isEnableLayoutEditor)
            HeadBuildInfoMgr.Instance.RemoveHeadInfo(build.uid ?? "");
    }

    /// <summary>Shows the name, or how long the work still takes.</summary>
    public void ShowMenuByState()
    {
        switch (HeadBuildState)
        {
            case BuildState.BuildFinish or BuildState.UpgradeFinish:
                ShowInfoTip();
                break;
            case BuildState.InBuild or BuildState.InUpgrade:
                GoOnCounting();
                break;
        }
    }

    /// <summary>The building has a new place: shows its state again.</summary>
    public void OnSureChangeBuildPos() => ShowMenuByState();

    /// <summary>The building is back at its place: shows its state again.</summary>
    public void OnCancelChangeBuildPos() => ShowMenuByState();

    void GoOnCounting()
    {
        if (!IsCounting)
            StartBuildTime();
        m_infoTypeCtrl.SelectedIndex = TimePage;
    }

    [ByName]
    void CountBuildTime()
    {
        if (work.Step())
            return;
        // a decoration's view goes back to the pool here and forgets whose it was
        string finished = uid;
        StopBuildTime();
        MsgEvent.Broadcast(Event_Name.BuildFinished, finished);
    }
}
