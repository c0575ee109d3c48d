namespace Client;

// Buttons, arrow and numbers over somebody's head.
public sealed partial class HeadUnitInfo
{
    /// <summary>The person over whose head the game's log is read.</summary>
    const uint Chronicler = 127;

    /// <summary>The need button shows only this near to the closest zoom.</summary>
    const float NeedZoomRange = 20;

    readonly Listeners log = new();
    UIButton? btnNpcTip, btnCoatardNeed;
    UIImage? imgArrow;
    UIRichText? rTextAddNum;
    UILabel? comRecordLog;
    Transition? addNum, animArrow, aniShowLog;
    float logPlace;
    int m_needType;

    /// <summary>Lets the scripts decide about the button over somebody who can be talked to.</summary>
    public void ShowTitle()
    {
        if (btnNpcTip == null)
            return;
        bool isShown = UnitType == E_UnitType.Npc
            && Util.CallMethod("BuildingManager.GetSceneNpcHeadIconShowCondition", tempId) is [true, ..];
        if (isShown)
        {
            using var row = Tables.Row(tempId, "BiologyTemplate");
            btnNpcTip.Icon = row?.Get<string?>("szRealm") ?? "";
        }
        btnNpcTip.Visible = isShown;
    }

    /// <summary>The sign that a disciple needs something from the player. A kind below 1 hides it.</summary>
    /// <param name="needType">Below 1 for none.</param>
    public void ShowNeedTip(bool isShow, string url, int needType)
    {
        m_needType = needType;
        if (btnCoatardNeed == null)
            return;
        if (needType < 1)
            btnCoatardNeed.Visible = false;
        if (isShow)
            btnCoatardNeed.Icon = url;
    }

    /// <summary>The sign is there that the disciple needs something.</summary>
    public bool IsNeedActive() => btnCoatardNeed?.Visible == true && m_needType > 0;

    /// <summary>Lets a gain rise from the head.</summary>
    public void ShowAddNum(string content)
    {
        if (rTextAddNum == null)
            return;
        (rTextAddNum.Text, rTextAddNum.Visible) = (content, true);
        addNum?.Play(1, () => rTextAddNum.Visible = false);
    }

    /// <summary>An arrow points at the unit until StopArrowAnim.</summary>
    public void PlayArrowAnim()
    {
        if (imgArrow == null)
            return;
        imgArrow.Visible = true;
        if (animArrow?.IsPlaying == false)
            animArrow.Play(-1);
    }

    public void StopArrowAnim()
    {
        if (imgArrow != null)
            imgArrow.Visible = false;
        animArrow?.Stop();
    }

    /// <summary>Kept for the scripts.</summary>
    public void InitEarmTipInfo() { }

    /// <summary>Kept for the scripts.</summary>
    public void HideOtherBarInfo() { }

    void FindMarks()
    {
        btnNpcTip = mainView.Child("btnNpcTip") as UIButton;
        btnCoatardNeed = mainView.Child("btnCoatardNeed") as UIButton;
        imgArrow = mainView.Child("imgArrow") as UIImage;
        rTextAddNum = mainView.Child("rTextAddNum") as UIRichText;
        comRecordLog = mainView.Child("ComRecordLog") as UILabel;
        (addNum, animArrow, aniShowLog) = (mainView.TransitionOf("addNum"), mainView.TransitionOf("animArrow"), mainView.TransitionOf("aniShowLog"));
        if (comRecordLog != null)
            (comRecordLog.Visible, logPlace) = (false, comRecordLog.Y);
        btnNpcTip?.OnClick.Add(() => Util.CallMethod("Game.OnClickSceneNpcIcon", tempId));
        btnCoatardNeed?.OnClick.Add(() => Util.CallMethod("Game.OnClickCoatardNeedIcon", uid, UnitType, m_needType));
    }

    void ShowNeed(CameraController rig)
    {
        if (m_needType >= 1)
            SetVisible(btnCoatardNeed, rig.CurZoomAmount >= rig.cameraData.maxZoomAmount - NeedZoomRange);
    }

    void ForgetNeed()
    {
        SetVisible(btnCoatardNeed, false);
        m_needType = 0;
    }

    void StopAddNum()
    {
        addNum?.Stop();
        if (rTextAddNum != null)
            rTextAddNum.Visible = false;
    }

    /// <summary>While a building is placed, signs could lie over its menu and take the clicks.</summary>
    void OnChangeTipState(bool isActive)
    {
        btnNpcTip?.Alpha = isActive ? 1 : 0;
        btnCoatardNeed?.Alpha = isActive ? 1 : 0;
    }

    void HearLog()
    {
        if (UnitType != E_UnitType.Npc || tempId != Chronicler || MsgEvent.HasListener(Event_Name.OnGameLogRefresh))
            return;
        log.On<string>(Event_Name.OnGameLogRefresh, OnGameLogRefresh);
    }

    void ForgetLog()
    {
        log.End();
        SetVisible(comRecordLog, false);
    }

    /// <summary>Whoever reads the log may talk meanwhile.</summary>
    void PutLogAboveBubble() =>
        comRecordLog?.Y = BubbleTop is { } top ? MathF.Min(logPlace, top - comRecordLog.Height) : logPlace;

    void OnGameLogRefresh(string text)
    {
        if (comRecordLog == null || !IsActive())
            return;
        (comRecordLog.Title, comRecordLog.Visible) = (text, true);
        PutLogAboveBubble();
        aniShowLog?.Play();
    }
}
