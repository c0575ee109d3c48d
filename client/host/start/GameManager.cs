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
    int m_initConifgCount;
    bool hasBegun;

    static GameManager() => App.OnReset(() => initialize = false);

    /// <summary>The server's, once it has been asked: "1.0.2".</summary>
    public string newVersion { get; private set; } = "";

    /// <summary>The scripts drive the game.</summary>
    [LuaBound] public static bool initialize { get; set; }

    /// <summary>Called when the update panel is built and when the splash ends: whoever comes last starts the game.</summary>
    public void Init()
    {
        bool isPanelReady = updatePanel.OrNull()?.HasView == true;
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

    public void ShowUpdatePanel() => updatePanel.OrNull()?.Show(true);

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
            StartRoutine(OnDecodeVersion());
        else
            OnResourceInited();
    }

    /// <summary>The content is current.</summary>
    public void OnResourceInited()
    {
        Tell("UpdateMessage", "初始化游戏配置，不消耗流量，请稍等.");
        m_initConifgCount = -1;
        TipInitLoadConfig();
        updatePanel.OrNull()?.ShowBtnFix(true);
        StartRoutine(ResManager.OnInit(OnInitialize, true));
    }

    /// <summary>The resources are ready.</summary>
    public void OnInitialize()
    {
        if (newVersion != "")
            AppConst.Version = newVersion;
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

    /// <summary>The network does not serve: all that is left to the player is to leave.</summary>
    public void ShowNetErrorTip()
    {
        isNetError = true;
        MessageTipPanel.ShowBox("网络连接不稳定,请检查网络连接设置后，再重新尝试", Util.QuitGame, null, "提示", MessageState.Sure, "确 定", "取 消");
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (UIDefaults.Font, UIDefaults.LinkUnderline) = ("Font/SourceHanSansCN-Regular", false);
        QVGlobalData.Instance.appName = AppConst.AppName;
        initialize = false;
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
        ForgetUpdate();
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
            if (damage != "" && Device.IsPhone && updatePanel.OrNull() is { } panel) // this box covers the panel's own button
                MessageTipPanel.ShowBox(reason, panel.Repair, Util.QuitGame, "提示", MessageState.Sure_Cancel, "修 复", "退 出");
            else
                MessageTipPanel.ShowBox(reason, Util.QuitGame, Util.QuitGame, "提示", MessageState.Sure, "确 定", "取 消");
            return false;
        }
    }

    void Tell(string name, object body) => facade.Send(name, body);
}
