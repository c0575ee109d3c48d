using System.Globalization;

namespace Client;

/// <summary>
/// The first scene's view: shows how far start-up and update have come, asks before a large download, and repairs the client.
/// It has no view until its background has been loaded; until then it can be told anything and shows nothing.
/// </summary>
[InContent]
public sealed partial class UpdatePanel : View
{
    const string UpdateTitle = "更新提示";

    /// <summary>What the panel hears from start-up and update.</summary>
    static readonly List<string> MessageList =
    [
        "UpdateMessage", "UpdateExtract", "UpdateDownload", "UpdateProgress", "UpdateCount", "UpdateSize", "UpdateComplete",
        "UpdateFail", "DOWNLOAD_NEWCLIENT", "UPDATE_INIT_CONFIG",
    ];

    int totalDownSize, downSize, progressSize, curDownSize;
    bool bDowning;

    /// <summary>The update server can have the bar hidden.</summary>
    public bool isHideBar { get; set; }

    public void Show(bool isShow)
    {
        if (mainView != null)
            mainView.Visible = isShow;
    }

    public void ShowBtnFix(bool isShow)
    {
        if (btnFix != null)
            btnFix.Visible = isShow;
    }

    public override void OnMessage(Message message)
    {
        string body = message.Body?.ToString() ?? "";
        switch (message.Name)
        {
            case "UpdateMessage":
                UpdateMsg(body);
                break;
            case "UpdateExtract":
                ShowSteps(body, endText: "解压完成,正在检测资源更新....");
                break;
            case "UpdateProgress":
                UpdateProgress(body);
                break;
            case "UpdateCount":
                UpdateCount(body);
                break;
            case "UpdateSize":
                AskForDownload(ReadNumber(body));
                break;
            case "UpdateComplete":
                UpdateMsg(body);
                if (totalSilder?.Visible == true)
                    totalSilder.Value = totalSilder.Maximum;
                RenewBackground();
                Update?.UpdateComplete();
                break;
            case "UpdateFail":
                MessageTipPanel.ShowBox(body, Util.QuitGame, null, UpdateTitle, MessageState.Sure_Cancel);
                break;
            case "DOWNLOAD_NEWCLIENT":
                MessageTipPanel.ShowBox(body, Util.QuitGame, null, UpdateTitle, MessageState.Sure);
                break;
            case "UPDATE_INIT_CONFIG":
                ShowSteps(body, endText: null);
                break;
        }
    }

    public void UpdateMsg(string text)
    {
        if (totalTipTxt == null)
            return;
        bDowning = false;
        totalTipTxt.Text = text;
    }

    public void UpdateProgress(string text)
    {
        progressSize = ReadNumber(text);
        if (progressSize >= 1)
            (curDownSize, bDowning) = (downSize + progressSize, true);
    }

    public void UpdateCount(string text) => downSize = ReadNumber(text);

    protected override void OnFrame()
    {
        if (!bDowning || totalSilder == null || totalSilder.Value >= totalSilder.Maximum)
            return;
        ShowBar(true);
        totalTipTxt!.Text = $"等待版本更新...({InternalUtil.CountSize(curDownSize)}/{InternalUtil.CountSize(totalDownSize)})";
        (totalSilder.Maximum, totalSilder.Value) = (totalDownSize, curDownSize);
        bDowning = false;
    }

    static GameManager? Game => AppFacade.Instance.GetManager<GameManager>("GameManager");

    static ContentUpdate? Update => Game?.Object.Get<ContentUpdate>();

    /// <summary>0 for whatever is no whole number.</summary>
    static int ReadNumber(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <param name="steps">"done;total"; anything else changes nothing.</param>
    /// <param name="endText">Takes the bar's place when all is done.</param>
    void ShowSteps(string steps, string? endText)
    {
        string[] parts = steps.Split(';');
        if (totalSilder == null || parts.Length < 2 || !int.TryParse(parts[0], out int done) || !int.TryParse(parts[1], out int total))
            return;
        ShowBar(true);
        (totalSilder.Maximum, totalSilder.Value) = (total, done);
        if (endText == null || done < total)
            return;
        ShowBar(false);
        totalTipTxt!.Text = endText;
    }

    void ShowBar(bool isShown)
    {
        isShown &= !isHideBar;
        if (totalSilder != null)
            totalSilder.Visible = isShown;
        if (totalBg != null)
            totalBg.Visible = isShown;
    }
}
