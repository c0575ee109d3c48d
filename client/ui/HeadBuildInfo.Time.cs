namespace Client;

// How long the work on the building still takes, and what it produces.
public sealed partial class HeadBuildInfo
{
    UIProgressBar m_BarBuildTime = null!;
    UIText m_textTime = null!;
    int m_curBuildTime, m_finishTime, completeTime;
    uint m_curOtherBarTime, otherBarSeconds;
    int m_creaetType, m_createId;

    bool IsCounting => IsCallPending(nameof(CountBuildTime));

    /// <summary>Starts the countdown with what it had last.</summary>
    public void StartBuildTime() => StartBuildTime(completeTime, m_finishTime);

    /// <param name="completeTime">In the server's time.</param>
    /// <param name="finishTime">How many seconds all of it takes.</param>
    public void StartBuildTime(int completeTime, int finishTime)
    {
        if (finishTime < 1)
            return;
        this.completeTime = completeTime;
        m_infoTypeCtrl.SelectedIndex = TimePage;
        (m_curBuildTime, m_finishTime) = (finishTime + Util.GetServerTime() - completeTime, finishTime);
        m_BarBuildTime.Maximum = finishTime;
        bool isOver = m_curBuildTime >= finishTime;
        CountBuildTime();
        if (!isOver && !IsCounting)
            CallEvery(nameof(CountBuildTime), 1, 1);
    }

    public void StopBuildTime()
    {
        CancelCalls(nameof(CountBuildTime));
        if (tempBuildData is not { IsDecoration: true } build)
            ShowInfoTip();
        else if (!QVGlobalData.Instance.isEnableLayoutEditor)
            HeadBuildInfoMgr.Instance.RemoveHeadInfo(build.uid ?? "");
    }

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

    public void OnSureChangeBuildPos() => ShowMenuByState();

    public void OnCancelChangeBuildPos() => ShowMenuByState();

    /// <summary>Follows a production until it is done; then its icon is over the building. The view has no bar for it.</summary>
    /// <param name="creaetType">With the id: what the scripts are told when the player touches the icon.</param>
    public void UpdateOtherBar(uint startTime, uint completeTime, string tip, string showItemIconPath, int creaetType, int createId,
        bool isEnableProValue)
    {
        CancelCalls(nameof(CountProduction));
        (m_creaetType, m_createId) = (creaetType, createId);
        long now = Util.GetServerTime();
        if (startTime == completeTime || now >= completeTime)
        {
            ShowProduct();
            return;
        }
        m_curOtherBarTime = (uint)Math.Abs(now - startTime + 1);
        otherBarSeconds = completeTime - startTime;
        CallEvery(nameof(CountProduction), 1, 1);
    }

    public void HideOtherBarInfo()
    {
        CancelCalls(nameof(CountProduction));
        (m_curOtherBarTime, m_creaetType, m_createId) = (0, 0, 0);
    }

    void GoOnCounting()
    {
        if (!IsCounting)
            StartBuildTime();
        m_infoTypeCtrl.SelectedIndex = TimePage;
    }

    [ByName]
    void CountBuildTime()
    {
        m_curBuildTime++;
        if (m_curBuildTime <= m_finishTime)
        {
            m_BarBuildTime.Value = m_curBuildTime;
            m_textTime.Text = GameUtil.FormatBuildTime(m_finishTime - m_curBuildTime);
            return;
        }
        // a decoration's view goes back to the pool here and forgets whose it was
        string finished = uid;
        StopBuildTime();
        MsgEvent.Broadcast(Event_Name.BuildFinished, finished);
    }

    [ByName]
    void CountProduction()
    {
        if (++m_curOtherBarTime > otherBarSeconds)
            ShowProduct();
    }

    void ShowProduct()
    {
        if (tempBuildData is { farmseedid: not 0 } field && !m_btnSeeds.Visible)
        {
            using var seed = Tables.GetData(field.farmseedid, ItemTable);
            if (seed != null)
                (m_btnSeeds.Icon, m_btnSeeds.Visible) = (ItemAddress(Icons, seed.Text("szIconPath")), true);
        }
        HideOtherBarInfo();
    }
}
