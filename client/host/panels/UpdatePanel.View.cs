namespace Client;

public sealed partial class UpdatePanel
{
    const string Background = "LoginBg";
    const float Rise = 150;

    readonly HostPackage package = new("08752d265b9e3ced3d651c7334d6b7a9b0a9da31.ab", "UpdatePanel");
    UIComponent? mainView;
    UIElement? queTextItem;
    UIButton? btnFix;
    UIRichText? txtShiLing;
    float initQueTextPos_y;

    /// <summary>Whether there is anything to see.</summary>
    public bool HasView => mainView != null;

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

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RemoveMessage(this, MessageList);
        mainView?.Dispose();
        package.Unload();
        (mainView, queTextItem, btnFix, txtShiLing) = (null, null, null, null);
    }

    /// <summary>The view needs the background's package, and that one the list of bundles.</summary>
    void LoadUpdateBG()
    {
        if (GameManager.initialize)
            PanelMgr.AddPackageCharp(Background, _ => Init(), isAsync: false);
        else
            StartRoutine(ResManager.OnInit(() => PanelMgr.AddPackageCharp(Background, _ => Init(), isAsync: false), isLoadShader: true));
    }

    void Init()
    {
        if (package.Show() is not { } view)
        {
            Stage.Current.Root.ShowPlain("游戏内容无法打开，请重新安装", App.Quit);
            return;
        }
        mainView = view;
        FindParts(view);
        AvoidNotch(view);
        bar.Show(false);
        ShowBackground(view);
        RemoveMessage(this, MessageList);
        RegisterMessage(this, MessageList);

        if (AppConst.IsFirstLanuch && !AppConst.LanunchAnimFinish)
        {
            // the game goes on when the splash is over
            view.Visible = false;
            return;
        }
        AppConst.LanunchAnimFinish = true;
        if (Camera.Main == null)
            Game?.Object.Get<Main>()?.mainCamera.OrNull()?.SetActive(true);
        Game?.Init();
    }

    void FindParts(UIComponent view)
    {
        if (view.Child("progressGroup") is UIComponent group)
        {
            bar.Take(group);
            if (group.Child("wifiTip") is UIText wifiTipTxt)
                wifiTipTxt.Text = "";
        }
        queTextItem = view.Child("queTextItem");
        initQueTextPos_y = queTextItem?.Y ?? 0;
        btnFix = view.Child("btnFix") as UIButton;
        btnFix?.OnClick.Add(OnBtnFixClick);
        ShowBtnFix(true);
        if (view.Child("listShiLing") is UIList { Count: > 0 } notices && notices.At(0) is UIComponent notice)
            txtShiLing = notice.Child("title") as UIRichText;
        txtShiLing?.OnLink.Add(OnShiLingClickLink);
    }

    void ShowRising(string text)
    {
        if (queTextItem is not UILabel label)
            return;
        label.Title = text;
        if (mainView!.TransitionOf("t0") is not { } transition)
            return;
        transition.SetValue("start", new Vector2(label.X, initQueTextPos_y));
        transition.SetValue("end", new Vector2(label.X, label.Y - Rise));
        transition.Play();
    }

    static void AvoidNotch(UIComponent view)
    {
        int inset = Util.HasKey("GameSafeArea") ? Util.GetInt("GameSafeArea") : (int)Util.GetDeviceSafeArea().X;
        if (inset > 0 && view.Child("btnShiLing") is { } notice)
            notice.X += inset;
    }

    /// <summary>The update may have brought another picture.</summary>
    void RenewBackground()
    {
        if (mainView is not { } view)
            return;
        PanelMgr.RemovePackage(Background);
        PanelMgr.AddPackageCharp(Background, _ => ShowBackground(view), isAsync: false);
    }

    static void ShowBackground(UIComponent view)
    {
        if (view.Child("bgImg") is not UILoader bgImg)
            return;
        bgImg.Address = "";
        bgImg.Address = Packages.AddressOf(Background, "bg_dl") ?? "";
        bgImg.Size = Vector2.Max(bgImg.Size, Stage.Current.Root.Size);
    }
}
