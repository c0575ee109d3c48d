namespace Client;

/// <summary>Base of managers and views: the way to every other manager, looked up once and again only when it has gone.</summary>
public abstract class Base : QVBehaviour
{
    AppFacade? m_Facade;
    LuaManager? m_LuaMgr;
    ResourceManager? m_ResMgr;
    NetworkManager? m_NetMgr;
    SoundManager? m_SoundMgr;
    TimerManager? m_TimerMgr;
    ThreadManager? m_ThreadMgr;
    ObjectManager? m_ObjectMgr;
    SpawnerManager? m_SpawnerMgr;
    DataTableManager? m_DataTableMgr;
    DeviceInfoManager? m_DeviceInfoMgr;
    SceneManager? m_SceneMgr;
    PlayerAIManager? m_playerAIMgr;
    PanelManager? m_panelMgr;
    SdkManager? m_sdkMgr;

    // Only a destroyed host object leaves these empty, and then nobody asks any more.
    protected AppFacade facade => m_Facade ??= AppFacade.Instance;
    protected LuaManager LuaManager => Find(ref m_LuaMgr, "LuaManager");
    protected ResourceManager ResManager => Find(ref m_ResMgr, "ResourceManager");
    protected NetworkManager NetManager => Find(ref m_NetMgr, "NetworkManager");
    protected SoundManager SoundManager => Find(ref m_SoundMgr, "SoundManager");
    protected TimerManager TimerManager => Find(ref m_TimerMgr, "TimeManager");
    protected ThreadManager? ThreadManager => Find(ref m_ThreadMgr, "ThreadManager");
    protected ObjectManager ObjectMgr => Find(ref m_ObjectMgr, "ObjectManager");
    protected SpawnerManager SpawnerMgr => Find(ref m_SpawnerMgr, "SpawnerManager");
    protected DataTableManager DataTableMgr => Find(ref m_DataTableMgr, "DataTableManager");
    protected DeviceInfoManager DeviceInfoMgr => Find(ref m_DeviceInfoMgr, "DeviceInfoManager");
    protected SceneManager SceneMgr => Find(ref m_SceneMgr, "SceneManager");
    protected PlayerAIManager PlayerAIMgr => Find(ref m_playerAIMgr, "PlayerAIManager");
    protected PanelManager PanelMgr => Find(ref m_panelMgr, "PanelManager");
    protected SdkManager SdkMgr => Find(ref m_sdkMgr, "SdkManager");

    protected void RegisterMessage(View view, List<string>? names)
    {
        if (names?.Count > 0)
            facade.RegisterView(view, names);
    }

    protected void RemoveMessage(View view, List<string>? names)
    {
        if (names?.Count > 0)
            facade.RemoveView(view, names);
    }

    T Find<T>(ref T? kept, string name) where T : Component => (kept = kept.OrNull() ?? facade.GetManager<T>(name))!;
}

/// <summary>A service that lasts as long as the game. <see cref="StartUpCommand"/> gives it its name and puts it on the host object.</summary>
public abstract class Manager : Base;

/// <summary>Scripts may ask for this manager and get nothing: no start-up adds it.</summary>
public sealed class ThreadManager : Manager;
