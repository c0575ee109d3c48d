namespace Client;

/// <summary>
/// The host's own message box, for all that is asked and told before the scripts run. There is one: whoever shows it again
/// replaces what it showed, and nobody waiting for the earlier answer is called.
/// </summary>
[InContent]
public sealed class MessageTipPanel : Component
{
    const string CarrierName = "MessageTip";
    const int AbovePanels = 20;

    static MessageTipPanel? panel;

    readonly HostPackage package = new("e770c58c4ab56b4d26b99a139e5ee6a622be9b47.ab", "BoxTip");
    UIComponent? mainView;
    UIButton btnSure = null!, btnCancle = null!;
    UIText txtTitle = null!, txtContent = null!;
    Controller ctrlShowType = null!;
    Action? okCall, cancleCall;

    static MessageTipPanel() => App.OnReset(() => panel = null);

    public static MessageTipPanel ShowBox(string content, Action? okCall = null, Action? cancleCall = null, string title = "",
        MessageState state = MessageState.Sure_Cancel, string sureTxt = "确 定", string cancleTxt = "取 消")
    {
        var box = panel = panel.OrNull() ?? FindBox();
        if (box.mainView == null && !box.Build())
        {
            Stage.Current.Root.ShowPlain($"{title}\n{content}", App.Quit);
            return box;
        }
        box.mainView!.Visible = true;
        (box.txtContent.Text, box.txtTitle.Text) = (content, title);
        box.ctrlShowType.SelectedIndex = (int)state;
        (box.okCall, box.cancleCall) = (okCall, cancleCall);
        box.SeBtnTxt(sureTxt, cancleTxt);
        return box;
    }

    public static void CloseBox()
    {
        if (panel.IsAlive())
            panel.ClosePanel();
        else
            Util.Log("the panel you want close is null");
    }

    public static bool IsActive() => panel.OrNull()?.mainView?.Visible == true;

    public void SeBtnTxt(string sureTxt, string cancleTxt)
    {
        if (mainView != null)
            (btnSure.Title, btnCancle.Title) = (sureTxt, cancleTxt);
    }

    /// <summary>Hides the box; nobody is called.</summary>
    public void ClosePanel()
    {
        if (mainView != null)
            mainView.Visible = false;
    }

    protected override void OnCreated()
    {
        if (panel.IsAlive())
            return;
        panel = this;
        Build();
    }

    protected override void OnDestroyed()
    {
        mainView?.Dispose();
        mainView = null;
        package.Unload();
        if (panel == this)
            panel = null;
    }

    static MessageTipPanel FindBox()
    {
        var carrier = World.Find(CarrierName) ?? new SceneObject(CarrierName);
        return carrier.GetOrAdd<MessageTipPanel>();
    }

    bool Build()
    {
        if (package.Show(AbovePanels) is not { } view)
            return false;
        mainView = view;
        var com = (UIComponent)view.Child("com")!;
        (btnSure, btnCancle) = ((UIButton)com.Child("btnSure")!, (UIButton)com.Child("btnCancle")!);
        (txtTitle, txtContent) = ((UIText)com.Child("txtTitle")!, (UIText)com.Child("txtContent")!);
        ctrlShowType = com.ControllerOf("ctrlShowType")!;
        com.Child("btnClose")!.OnClick.Add(ClickCancle);
        btnCancle.OnClick.Add(ClickCancle);
        btnSure.OnClick.Add(ClickSure);
        ClosePanel();
        return true;
    }

    void ClickSure()
    {
        ClosePanel();
        okCall?.Invoke();
    }

    void ClickCancle()
    {
        ClosePanel();
        cancleCall?.Invoke();
    }
}

/// <summary>Which buttons the message box has: the page of its controller.</summary>
public enum MessageState { All, Sure, Cancel, Close, Sure_Close, Cancel_Close, Sure_Cancel }
