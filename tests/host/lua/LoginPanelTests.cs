namespace Tests.Lua;

/// <summary>The scripts of the packed game up to the login panel.</summary>
public class LoginPanelTests : EngineTest
{
    public LoginPanelTests() : base(PackedContent.Folder)
    {
        ContentTypes.Add(typeof(AppFacade).Assembly);
        new SceneObject("GameManager").KeepAcrossScenes();
        AppFacade.Instance.StartUp();
        var resources = LuaHelper.GetResManager()!;
        bool isReady = false;
        resources.StartRoutine(resources.OnInit(() => isReady = true, isLoadShader: false));
        Assert.True(App.RunUntil(() => isReady, 20));

        var scripts = LuaHelper.GetLuaManager()!;
        scripts.InitLuaEnv();
        scripts.InitStart();
        scripts.DoFile("Logic/Game");
        scripts.DoFile("Net/Network");
        Util.CallMethod("Network.Start", [null]);
        scripts.DoFile("Logic/DataTableManager");
        Util.CallMethod("Game.OnInitOK", [null]);
    }

    static UIComponent? Panel(string child) =>
        Enumerable.Range(0, Stage.Current.Root.Count).Select(Stage.Current.Root.At).OfType<UIComponent>().FirstOrDefault(panel => panel.Child(child) != null);

    [Fact]
    public void The_panel_asks_for_an_account_and_tells_each_step()
    {
        Assert.True(App.RunUntil(() => Panel("btnEnter") != null, 60));
        var panel = Panel("btnEnter")!;
        Assert.Empty(Errors);
        Assert.False(panel.Child("btnSdk")!.Visible);
        ((UIButton)panel.Child("btnEnter")!).FireClick();
        Assert.True(App.RunUntil(() => Panel("tip") != null, 60));
        Assert.Equal("请输入账号", ((UIText)((UIComponent)Panel("tip")!.Child("tip")!).Child("txt")!).Text);
        Assert.True(App.RunUntil(() => Panel("tip") == null, 90));
        Assert.Empty(Errors);
    }
}
