namespace Client;

public sealed partial class UpdatePanel
{
    const string Background = "LoginBg";

    readonly HostPackage package = new("08752d265b9e3ced3d651c7334d6b7a9b0a9da31.ab", "UpdatePanel");
    UIComponent? mainView;
    UIProgressBar? totalSilder;
    UIElement? totalBg, queTextItem;
    UIText? totalTipTxt;
    UIButton? btnFix;
    UIRichText? txtShiLing;
    float initQueTextPos_y;

    /// <summary>Whether there is anything to see.</summary>
    public bool HasView => mainView != null;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        RemoveMessage(this, MessageList);
        mainView?.Dispose();
        package.Unload();
        (mainView, totalSilder, totalBg, queTextItem, totalTipTxt, btnFix, txtShiLing) = (null, null, null, null, null, null, null);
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
        ShowBar(false);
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
            totalSilder = group.Child("totalBar") as UIProgressBar;
            totalBg = group.Child("n11");
            totalTipTxt = group.Child("totalTip") as UIText;
            if (group.Child("wifiTip") is UIText wifiTipTxt)
                wifiTipTxt.Text = "";
        }
        if (totalSilder != null)
            totalSilder.Value = 0;
        queTextItem = view.Child("queTextItem");
        initQueTextPos_y = queTextItem?.Y ?? 0;
        btnFix = view.Child("btnFix") as UIButton;
        btnFix?.OnClick.Add(OnBtnFixClick);
        ShowBtnFix(true);
        if (view.Child("listShiLing") is UIList { Count: > 0 } notices && notices.At(0) is UIComponent notice)
            txtShiLing = notice.Child("title") as UIRichText;
        txtShiLing?.OnLink.Add(OnShiLingClickLink);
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
