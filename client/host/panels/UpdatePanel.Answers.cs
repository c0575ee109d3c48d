namespace Client;

public sealed partial class UpdatePanel
{
    const int Megabyte = 1 << 20, UsualThreshold = 2;

    public void ClickSure() => Update?.ClickContinueUpdate(false);

    public void ClickCancle()
    {
        SdkMgr.SendAnalyticsTrack("click_update_cancel", null);
        Util.QuitGame();
    }

    void AskForDownload(int size)
    {
        bar.BeginDownload(size);
        if (!NeedsQuestion(size))
        {
            ClickSure();
            return;
        }
        MessageTipPanel.ShowBox($"发现新版本{Update?.newVersion}(更新量:{InternalUtil.CountSize(size)}),是否下载？", Accept, ClickCancle, UpdateTitle);

        void Accept()
        {
            SdkMgr.SendAnalyticsTrack("click_update_confirm", null);
            ClickSure();
        }
    }

    /// <summary>Mobile data cost money: from a size on that the player can set, he is asked.</summary>
    static bool NeedsQuestion(int size)
    {
        if (Util.IsWifi)
            return false;
        int saved = Util.GetInt("NET_UPDATE_TIP_MIN_VAL");
        int threshold = saved switch { 0 => UsualThreshold, -1 => 0, _ => saved };
        return !Util.IsNet || size > Megabyte && threshold != 0 && (float)size / Megabyte > threshold;
    }

    void OnBtnFixClick() => MessageTipPanel.ShowBox("如果无法正常登录游戏或登录后画面显示异常,\n可尝试使用'客户端修复'功能进行修复。\n"
        + "[color=#FF6600]修复将会清除本地客户端补丁信息重新下载[/color]", Repair, null, "修复客户端");

    internal void Repair()
    {
        if (!HasView)
            return;
        ShowRising(Device.IsPhone ? "正在努力解决问题中，请稍后..." : "客户端修复功能只支持移动设备");
        if (!Device.IsPhone)
            return;
        Engine.Files.DeleteFolder(Util.DataPath);
        MessageTipPanel.ShowBox("客户端修复完毕，请重新进入游戏", Util.QuitGame, null, "系统提示", MessageState.Sure);
    }

    /// <summary>A link's data is "a^b^address". Only addresses of the web are opened.</summary>
    static void OnShiLingClickLink(UIEvent link)
    {
        string[] parts = (link.Data?.ToString() ?? "").Split('^');
        if (parts.Length >= 3)
            Device.OpenAddress(parts[2]);
    }
}
