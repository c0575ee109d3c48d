using Engine.Headless;

namespace Tests.Interface;

public class UpdatePanelTests : EngineTest
{
    readonly UpdatePanel panel;

    public UpdatePanelTests() : base(PackedContent.Folder)
    {
        new SceneObject("GameManager").KeepAcrossScenes();
        AppFacade.Instance.StartUp();
        panel = new SceneObject("UpdatePanel").Add<UpdatePanel>();
    }

    static UIComponent View => (UIComponent)Stage.Current.Root.At(0);

    static UIComponent Group => (UIComponent)View.Child("progressGroup")!;

    static UIProgressBar Bar => (UIProgressBar)Group.Child("totalBar")!;

    static string Status => ((UIText)Group.Child("totalTip")!).Text;

    void Build()
    {
        panel.CheckInit();
        Assert.True(App.RunUntil(() => panel.HasView, 30));
    }

    static void Send(string name, object body) => AppFacade.Instance.Send(name, body);

    [Fact]
    public void Messages_move_bar_and_text()
    {
        Build();
        Send("UpdateMessage", "初始化");
        Assert.Equal((false, "初始化"), (Bar.Visible, Status));
        Send("UPDATE_INIT_CONFIG", "3;6");
        Assert.Equal((true, 3, 6, "初始化"), (Bar.Visible, Bar.Value, Bar.Maximum, Status));
        Send("UPDATE_INIT_CONFIG", "x;6");
        Send("UpdateProgress", "1024.5");
        App.RunFrames(1);
        Assert.Equal((3, 6, "初始化"), (Bar.Value, Bar.Maximum, Status));
        Send("UpdateExtract", "10;10");
        Assert.Equal((false, "解压完成,正在检测资源更新...."), (Bar.Visible, Status));

        Device.Network = Reach.Local;
        Send("UpdateSize", 4 << 20);
        Send("UpdateCount", 1 << 20);
        Send("UpdateProgress", "1048576");
        App.RunFrames(1);
        Assert.Equal((true, 2 << 20, "等待版本更新...(2.00 MB/4.00 MB)"), (Bar.Visible, Bar.Value, Status));
        Send("UpdateComplete", "更新完成");
        Assert.Equal((0, 6, "正在进入游戏，请稍等... 0%"), (Bar.Value, Bar.Maximum, Status));
        panel.isHideBar = true;
        Send("UpdateExtract", "10;10");
        Send("UPDATE_INIT_CONFIG", "3;6");
        Assert.False(Bar.Visible);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(Reach.Local, 0, 9_000_000, false)]
    [InlineData(Reach.Carrier, 0, 3_145_728, true)]
    [InlineData(Reach.Carrier, 0, 1_048_576, false)]
    [InlineData(Reach.Carrier, 5, 3_145_728, false)]
    [InlineData(Reach.Carrier, -1, 900_000_000, false)]
    [InlineData(Reach.None, -1, 10, true)]
    public void Large_downloads_over_mobile_data_are_asked_for(Reach network, int threshold, int size, bool asks)
    {
        Build();
        Device.Network = network;
        Util.SetInt("NET_UPDATE_TIP_MIN_VAL", threshold);
        Send("UpdateSize", size);
        Assert.Equal(asks, MessageTipPanel.IsActive());
        Assert.DoesNotContain(Analytics.Events, happened => happened.Name == "click_update_confirm");
    }

    [Theory]
    [InlineData("Version=1.0.0", true)]
    [InlineData("0.0.1", false)]
    [InlineData("2.0.1", false)]
    [InlineData("", false)]
    [InlineData("damaged", true)]
    public void Content_older_than_the_program_is_thrown_away(string version, bool isOld)
    {
        Device.Kind = DeviceKind.Android;
        Assert.Equal("Version=1.0.1", File.ReadAllLines(PackedContent.Folder + "/AssetBundles/version.txt")[0]);
        File.WriteAllText(Directory.CreateDirectory(Util.DataPath).FullName + "version.txt", version);
        Build();
        Assert.Equal(isOld, !File.Exists(Util.DataPath + "version.txt"));
        if (version == "")
            Assert.Equal("1.0.1", File.ReadAllText(Util.DataPath + "version.txt").Trim());
    }

    [Fact]
    public void Repair_floats_a_word_up_and_asks_first()
    {
        Build();
        var window = (HeadlessWindow)App.Form.Window;
        ((UIButton)View.Child("btnFix")!).FireClick();
        Assert.True(MessageTipPanel.IsActive());
        var box = (UIComponent)((UIComponent)Stage.Current.Root.At(1)).Child("com")!;
        ((UIButton)box.Child("btnSure")!).FireClick();
        App.RunFrames(15);
        var label = (UILabel)View.Child("queTextItem")!;
        Assert.Equal("客户端修复功能只支持移动设备", label.Title);
        Assert.InRange(label.Alpha, 0.9f, 1);

        var notice = (UIRichText)((UIComponent)((UIList)View.Child("listShiLing")!).At(0)).Child("title")!;
        notice.OnLink.Call(new UIEvent(notice, data: "a^b"));
        notice.OnLink.Call(new UIEvent(notice, data: "a^b^file:///etc/passwd"));
        Assert.Null(window.OpenedAddress);
        notice.OnLink.Call(new UIEvent(notice, data: "a^b^https://example.org/x"));
        Assert.Equal("https://example.org/x", window.OpenedAddress);
    }

    [Fact]
    public void The_background_is_the_one_that_the_update_brought()
    {
        Build();
        var background = (UILoader)View.Child("bgImg")!;
        var old = background.Texture!;
        Send("UpdateComplete", "更新完成");
        Assert.Equal((true, false), (old.IsDisposed, background.Texture!.IsDisposed));
    }

    [Fact]
    public void The_view_goes_with_its_scene()
    {
        Build();
        panel.Object.DestroyNow();
        Send("UpdateMessage", "late");
        Assert.Equal((0, false), (Stage.Current.Root.Count, Packages.Has("UpdatePanel")));
    }
}
