using System.Collections;
using System.Globalization;

namespace Client;

// What somebody says. So that not all talk at once, most bubbles take one of a few places from the moment they are planned.
public sealed partial class HeadUnitInfo
{
    const float FirstLineAfter = 2, TailWidth = 40;

    static readonly Vector2 SmallestText = new(48, 22);

    UIComponent? headDialog;
    UIRichText? rText;
    float widestLine, bubbleLeft, bubbleFoot, bubbleRise;
    Routine? storyLine;
    int m_dialogCount, m_dialogId;
    bool holdsPlace;

    /// <summary>Nothing while nobody talks.</summary>
    float? BubbleTop => headDialog?.Visible == true ? headDialog.Y : null;

    /// <summary>The button over somebody's head stays to be seen.</summary>
    float BubbleFoot => btnNpcTip is { Visible: true, Alpha: > 0 } ? btnNpcTip.Y : bubbleFoot;

    static HeadUnitInfoMgr Talks => HeadUnitInfoMgr.Instance;

    static int TalkPause => RandomUtil.GetRandom(3, 5);

    /// <summary>Lines drawn from a row of "ServerParameter": one, and then as many more.</summary>
    /// <param name="dialogId">Below 1 it closes the bubble.</param>
    /// <param name="isLimitCnt">Keeps silent while too many others talk.</param>
    /// <param name="isAllScene">Talks outside the school as well.</param>
    /// <param name="specCount">How many more lines follow the first.</param>
    public void UpdateDialog(int dialogId, int specCount, bool isLimitCnt, bool isAllScene)
    {
        if (headDialog == null || !MayTalk(isLimitCnt, isAllScene))
            return;
        if (dialogId < 1)
        {
            SetBubble(null);
            return;
        }
        StopDialog();
        (m_dialogCount, m_dialogId) = (specCount, dialogId);
        Show();
        if (isLimitCnt)
            TakePlace();
        CallLater(nameof(ShowDialog), FirstLineAfter);
    }

    /// <summary>Says a text; the last two are as for UpdateDialog.</summary>
    /// <param name="duration">In seconds; −1 for the usual time.</param>
    public void UpdateSpecDialog(string content, float duration, bool isLimitCnt, bool isAllScene)
    {
        if (headDialog == null || !MayTalk(isLimitCnt, isAllScene))
            return;
        StopDialog();
        if (isLimitCnt)
            TakePlace();
        SetBubble(Util.ConvertRichDialogContent(content));
        CallLater(nameof(HideDialog), duration == -1 ? GameConst.unitTalkDuration : duration);
    }

    /// <summary>Says something in a story, without the name.</summary>
    public void ShowTempSingleDialog(string content, float duration)
    {
        ClearNames();
        UpdateSpecDialog(content, duration, false, false);
    }

    /// <summary>Says something in a story after a delay, in seconds.</summary>
    public void StartDelayShowTeamDialog(string content, float duration, float delay)
    {
        mainView.Visible = true;
        StopRoutine(storyLine);
        storyLine = StartRoutine(SayLater(content, duration, delay));
    }

    /// <summary>Closes the bubble and drops the lines that would follow.</summary>
    public void StopDialog()
    {
        (m_dialogCount, m_dialogId) = (0, 0);
        SetBubble(null);
        CancelTalk();
        LeavePlace();
    }

    IEnumerator SayLater(string content, float duration, float delay)
    {
        yield return new WaitSeconds(delay);
        ShowTempSingleDialog(content, duration);
    }

    static bool MayTalk(bool isLimitCnt, bool isAllScene) =>
        (!isLimitCnt || Talks.IsCanTalk()) && (isAllScene || Scene.sceneType == E_SceneType.Main);

    [ByName]
    void ShowDialog()
    {
        if (DrawLine() is not { } line)
        {
            CancelCalls(nameof(ShowDialog));
            LeavePlace();
            return;
        }
        using var row = Tables.Row(line, "ClientTextTemplate");
        if (row == null)
        {
            LogUtil.LogError($"HeadUnitInfo.ShowDialog:对话索引随机值有误。{line}   dialogId:{m_dialogId}");
            HideDialog();
            return;
        }
        SetBubble(Util.ConvertRichDialogContent(row.Text("szMsgContent")));
        CallLater(nameof(HideDialog), GameConst.unitTalkDuration >= 1 ? GameConst.unitTalkDuration : TalkPause);
    }

    /// <summary>Ends a line, and plans the next one if there is any and a place for it.</summary>
    [ByName]
    void HideDialog()
    {
        CloseBubble();
        if (m_dialogCount <= 0 || !Talks.IsCanTalk())
            return;
        m_dialogCount--;
        TakePlace();
        CallLater(nameof(ShowDialog), TalkPause);
    }

    /// <summary>The row holds two numbers: the first text, and the one behind the last.</summary>
    int? DrawLine()
    {
        using var row = m_dialogId < 1 ? null : Tables.Row(m_dialogId, "ServerParameter");
        if (row == null)
            return null;
        string range = row.Text("szValue");
        if (range.Split(',') is [var from, var to] && int.TryParse(from, CultureInfo.InvariantCulture, out int first)
            && int.TryParse(to, CultureInfo.InvariantCulture, out int end) && first >= 0 && first < end)
            return RandomUtil.GetRandom(first, end);
        LogUtil.LogError($"ServerParameter {m_dialogId}: \"{range}\" is no range of texts");
        return null;
    }

    /// <summary>Opens the bubble as small as the text allows, its tail where it was; without a text it closes.</summary>
    void SetBubble(string? content)
    {
        if (headDialog == null)
            return;
        if (content != null || headDialog.Visible)
            Talks.Raise(mainView, isTalking: content != null);
        headDialog.Visible = content != null;
        if (rText == null)
            return;
        rText.Text = content ?? "";
        if (content == null)
            return;
        var edge = headDialog.Size - rText.Size;
        rText.Width = widestLine;
        rText.Size = Vector2.Max(rText.TextSize + Vector2.One, SmallestText);
        headDialog.Size = rText.Size + edge;
        (headDialog.Y, bubbleRise) = (BubbleFoot - headDialog.Height, 0);
        PutLogAboveBubble();
    }

    /// <summary>At the edge of the screen the bubble moves aside, as long as its tail still points to whoever talks. Others it lets be read.</summary>
    void PlaceBubble()
    {
        if (headDialog?.Visible != true)
            return;
        float scale = mainView.Scale.X, right = mainView.X + (bubbleLeft + headDialog.Width) * scale;
        headDialog.X = bubbleLeft - Math.Clamp((right - Stage.Current.Root.Width) / scale, 0, headDialog.Width - TailWidth);
        var middle = new Vector2(headDialog.X + headDialog.Width / 2, BubbleFoot - headDialog.Height / 2) * scale;
        bubbleRise = HeadRows.Bubbles.Rise(new Vector2(mainView.X, mainView.Y) + middle, headDialog.Size * scale, bubbleRise);
        headDialog.Y = BubbleFoot - headDialog.Height - bubbleRise / scale;
    }

    void FindBubble()
    {
        headDialog = mainView.Child("headDialog") as UIComponent;
        rText = headDialog?.Child("rText") as UIRichText;
        (widestLine, bubbleLeft, bubbleFoot) = (rText?.Width ?? 0, headDialog?.X ?? 0, headDialog?.Y + headDialog?.Height ?? 0);
    }

    void EndTalk()
    {
        CloseBubble();
        StopRoutine(storyLine);
    }

    void CloseBubble()
    {
        CancelTalk();
        if (headDialog?.Visible == true)
            holdsPlace = true; // any bubble that closes gives a place back
        SetBubble(null);
        LeavePlace();
    }

    void CancelTalk()
    {
        CancelCalls(nameof(ShowDialog));
        CancelCalls(nameof(HideDialog));
    }

    void TakePlace()
    {
        Talks.UpdateTalkCnt(1);
        holdsPlace = true;
    }

    void LeavePlace()
    {
        if (holdsPlace)
            Talks.UpdateTalkCnt(-1);
        holdsPlace = false;
    }

    /// <summary>While nobody sees the view its clocks stand still. A line that was only planned is given up.</summary>
    void PauseTalk()
    {
        if (headDialog?.Visible != true)
            LeavePlace();
    }

    void GoOnTalking()
    {
        if (headDialog?.Visible == true)
            CallLater(nameof(HideDialog), TalkPause);
    }
}
