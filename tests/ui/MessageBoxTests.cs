namespace Tests.Interface;

public class MessageBoxTests() : EngineTest(PackedContent.Folder)
{
    static UIComponent Box => (UIComponent)((UIComponent)Stage.Current.Root.At(0)).Child("com")!;

    static string Buttons => string.Join(' ', new[] { "btnSure", "btnCancle", "btnClose" }.Where(name => Box.Child(name)!.InternalVisible));

    [Theory]
    [InlineData(MessageState.All, "btnSure btnCancle btnClose")]
    [InlineData(MessageState.Sure, "btnSure")]
    [InlineData(MessageState.Cancel, "btnCancle")]
    [InlineData(MessageState.Close, "btnClose")]
    [InlineData(MessageState.Sure_Close, "btnSure btnClose")]
    [InlineData(MessageState.Cancel_Close, "btnCancle btnClose")]
    [InlineData(MessageState.Sure_Cancel, "btnSure btnCancle")]
    public void State_chooses_the_buttons(MessageState state, string buttons)
    {
        MessageTipPanel.ShowBox("text", state: state);
        Assert.Equal(buttons, Buttons);
        MessageTipPanel.ShowBox("text", state: (MessageState)9);
        Assert.Equal(buttons, Buttons);
    }

    [Fact]
    public void A_second_box_replaces_the_first_and_its_answers()
    {
        string log = "";
        MessageTipPanel.ShowBox("one", () => log += "old sure", () => log += "old cancel");
        MessageTipPanel.ShowBox("two", () => log += "sure ", () => log += "cancel ", "title", MessageState.All, "重 试", "算 了");
        Assert.Equal("two title 重 试 算 了", $"{((UIText)Box.Child("txtContent")!).Text} {((UIText)Box.Child("txtTitle")!).Text} "
            + $"{((UIButton)Box.Child("btnSure")!).Title} {((UIButton)Box.Child("btnCancle")!).Title}");
        Assert.True(MessageTipPanel.IsActive());
        foreach (string button in new[] { "btnSure", "btnCancle", "btnClose" })
        {
            ((UIButton)Box.Child(button)!).FireClick();
            Assert.False(MessageTipPanel.IsActive());
        }
        Assert.Equal("sure cancel cancel ", log);
    }

    [Fact]
    public void The_box_goes_with_its_scene_and_comes_again()
    {
        MessageTipPanel.ShowBox("one");
        World.Find("MessageTip")!.DestroyNow();
        Assert.Equal((0, false, false), (Stage.Current.Root.Count, Packages.Has("BoxTip"), MessageTipPanel.IsActive()));
        MessageTipPanel.ShowBox("two");
        Assert.True(MessageTipPanel.IsActive());
        Assert.Empty(Errors);
    }
}

public class MissingBoxTests : EngineTest
{
    [Fact]
    public void Without_its_package_the_text_is_still_shown_with_a_way_out()
    {
        MessageTipPanel.ShowBox("无法连接网络", title: "提示");
        var root = Stage.Current.Root;
        Assert.Contains(Enumerable.Range(0, root.Count).Select(root.At).OfType<UIText>(), line => line.Text.Contains("无法连接网络"));
        root.At(root.Count - 1).OnClick.Call(new UIEvent(root));
        Assert.True(App.IsQuitting);
    }
}
