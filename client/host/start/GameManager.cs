namespace Client;

/// <summary>
/// What happens between the splash and the first script: network, Lua state, content update, resources. From then on it tells
/// the scripts when the window gains or loses the player's attention, and when the game ends.
/// </summary>
[LuaBound]
public sealed partial class GameManager : Manager
{
    const int StepCount = 6, FullFrameRate = 30, IdleFrameRate = 1;

    UpdatePanel? updatePanel;
    ContentUpdate update = null!;
    int m_initConifgCount;
    bool hasBegun;

    static GameManager() => App.OnReset(() => initialize = false);

    /// <summary>The scripts drive the game.</summary>
    [LuaBound] public static bool initialize { get; set; }

    /// <summary>Nothing once the scripts have taken over.</summary>
    internal UpdatePanel? Panel => updatePanel.OrNull();

    /// <summary>Called when the update panel is built and when the splash ends: whoever comes last starts the game.</summary>
    public void Init()
    {
        bool isPanelReady = Panel?.HasView == true;
        Util.Log($"GameInit::{isPanelReady}  {AppConst.LanunchAnimFinish}");
        if (hasBegun || !isPanelReady || !AppConst.LanunchAnimFinish)
            return;
        hasBegun = true;
        MobileHelper.InitDeviceLevelByCPUAndRAM();
        ShowUpdatePanel();
        if (Device.IsPhone)
        {
            AppConst.UpdateMode = true;
            Directory.CreateDirectory(Util.DataPath);
        }
        Object.KeepAcrossScenes();
        (App.KeepScreenOn, App.FrameRate) = (true, FullFrameRate);
        CheckNet();
    }

    public void ShowUpdatePanel() => Panel?.Show(true);

    public void CheckNet()
    {
        if (Util.NetAvailable)
            CheckVersionCanUpdate();
        else
            MessageTipPanel.ShowBox("无法连接网络,请确认本地网络，再重新连接", CheckNet, Util.QuitGame, "网络异常", MessageState.Sure, "确 定", "取 消");
    }

    public void CheckVersionCanUpdate()
    {
        Tell("UpdateMessage", "正在进入游戏，请稍等...");
        if (!Try("The Lua state could not be made", LuaManager.InitLuaEnv))
            return;
        if (AppConst.UpdateMode)
            update.Begin();
        else
            OnResourceInited();
    }

    /// <summary>The content is current.</summary>
    public void OnResourceInited()
    {
        Tell("UpdateMessage", "初始化游戏配置，不消耗流量，请稍等.");
        m_initConifgCount = -1;
        TipInitLoadConfig();
        Panel?.ShowBtnFix(true);
        StartRoutine(ResManager.OnInit(OnInitialize, true));
    }

    /// <summary>The resources are ready.</summary>
    public void OnInitialize()
    {
        if (update.newVersion != "")
            AppConst.Version = update.newVersion;
        TipInitLoadConfig();
        StartRoutine(StartScripts());
    }

    /// <summary>Counts a step and reports it to the update panel.</summary>
    public void TipInitLoadConfig()
    {
        m_initConifgCount++;
        Tell("UPDATE_INIT_CONFIG", $"{m_initConifgCount};{StepCount}");
        string message = $"正在进入游戏，请稍等... {(int)((float)m_initConifgCount / StepCount * 100)}%";
        Tell("UpdateMessage", message);
        if (m_initConifgCount >= StepCount)
            Tell("UpdateMessage", message);
    }

    /// <summary>Asks the server for its version. The function gets: newer content?, newer application package? Nothing is changed.</summary>
    [LuaBound]
    public void CheckNewResVersion(LuaFunction func) => update.CheckNewResVersion(func);

    protected override void OnCreated()
    {
        base.OnCreated();
        (UIDefaults.Font, UIDefaults.LinkUnderline) = ("Font/SourceHanSansCN-Regular", false);
        QVGlobalData.Instance.appName = AppConst.AppName;
        initialize = false;
        update = Object.Add<ContentUpdate>();
        FollowLife();
        updatePanel = World.Find("UpdatePanel")?.Get<UpdatePanel>();
        updatePanel?.CheckInit();
        if (!AppConst.IsFirstLanuch)
            return;
        World.Find("Stage Camera")?.SetActive(false);
        updatePanel?.Show(false);
    }

    /// <summary>One step a frame, so that the update panel shows how far it is.</summary>
    IEnumerator<object?> StartScripts()
    {
        Action[] steps =
        [
            () => { },
            () => LuaManager.InitStart(),
            () => LuaManager.DoFile("Logic/Game"),
            () =>
            {
                LuaManager.DoFile("Net/Network");
                NetManager.OnInit();
            },
            () => LuaManager.DoFile("Logic/DataTableManager"),
        ];
        foreach (var step in steps)
        {
            if (!Try("The scripts could not be started", step))
                yield break;
            TipInitLoadConfig();
            yield return null;
        }
        Try("The scripts could not take over", HandOver);
    }

    void HandOver()
    {
        Util.CallMethod("Game.OnInitOK");
        SdkMgr.InitSDK();
        HeadBuildInfoMgr.Instance.Init();
        HeadUnitInfoMgr.Instance.Init();
        initialize = true;
        update.Forget();
        updatePanel = null;
    }

    /// <summary>A failure during the start would leave a bar that stands still for ever, so the player is told.</summary>
    bool Try(string failure, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            EngineLog.Failure(failure, error);
            string damage = DamagedFiles.Advice, reason = "游戏启动失败，" + (damage != "" ? damage : "请重新进入游戏；若仍然失败，请重新安装游戏");
            if (damage != "" && Device.IsPhone && Panel is { } panel) // this box covers the panel's own button
                MessageTipPanel.ShowBox(reason, panel.Repair, Util.QuitGame, "提示", MessageState.Sure_Cancel, "修 复", "退 出");
            else
                MessageTipPanel.ShowBox(reason, Util.QuitGame, Util.QuitGame, "提示", MessageState.Sure, "确 定", "取 消");
            return false;
        }
    }

    void Tell(string name, object body) => facade.Send(name, body);
}
