namespace Client;

/// <summary>
/// The list of the managers. Its order is the order in which each frame calls them, and each one's creation finds those
/// above it ready.
/// </summary>
public sealed class StartUpCommand : Command
{
    public override void Execute(Message message)
    {
        var facade = AppFacade.Instance;
        facade.RegisterCommand("DispatchMessage", typeof(SocketCommand));

        facade.AddManager<QVBehaviourMgr>("QVBehaviourMgr");
        facade.AddManager<LuaManager>("LuaManager");
        facade.AddManager<PanelManager>("PanelManager");
        facade.AddManager<SoundManager>("SoundManager");
        facade.AddManager<TimerManager>("TimeManager");
        facade.AddManager<NetworkManager>("NetworkManager");
        facade.AddManager<ResourceManager>("ResourceManager");
        facade.AddManager<GameManager>("GameManager");
        facade.AddManager<SpawnerManager>("SpawnerManager");
        facade.AddManager<ObjectManager>("ObjectManager");
        facade.AddManager<DataTableManager>("DataTableManager");
        facade.AddManager<SceneManager>("SceneManager");
        facade.AddManager<SdkManager>("SdkManager");
        facade.AddManager<DeviceInfoManager>("DeviceInfoManager");
        facade.AddManager<PlayerAIManager>("PlayerAIManager");

        facade.IsInit = true;
    }
}
