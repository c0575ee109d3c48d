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

    readonly UpdateBar bar = new();

    /// <summary>The update server can have the bar hidden.</summary>
    public bool isHideBar { set => bar.IsHidden = value; }

    public override void OnMessage(Message message)
    {
        string body = message.Body?.ToString() ?? "";
        switch (message.Name)
        {
            case "UpdateMessage":
                bar.Say(body);
                break;
            case "UpdateExtract":
                ShowSteps(body, endText: "解压完成,正在检测资源更新....");
                break;
            case "UpdateProgress":
                bar.Advance(ReadNumber(body));
                break;
            case "UpdateCount":
                bar.Count(ReadNumber(body));
                break;
            case "UpdateSize":
                AskForDownload(ReadNumber(body));
                break;
            case "UpdateComplete":
                bar.Say(body);
                bar.Fill();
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

    protected override void OnFrame() => bar.Renew();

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
        if (parts.Length >= 2 && int.TryParse(parts[0], out int done) && int.TryParse(parts[1], out int total))
            bar.ShowSteps(done, total, endText);
    }
}
