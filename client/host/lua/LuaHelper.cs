namespace Client;

/// <summary>Hands the managers to scripts and host code. Nothing for a manager that is not there.</summary>
[LuaBound]
public static partial class LuaHelper
{
    [LuaBound] public static PanelManager? GetPanelManager() => Find<PanelManager>("PanelManager");

    [LuaBound] public static ResourceManager? GetResManager() => Find<ResourceManager>("ResourceManager");

    [LuaBound] public static NetworkManager? GetNetManager() => Find<NetworkManager>("NetworkManager");

    [LuaBound] public static SoundManager? GetSoundManager() => Find<SoundManager>("SoundManager");

    [LuaBound] public static ObjectManager? GetObjectManager() => Find<ObjectManager>("ObjectManager");

    [LuaBound] public static SpawnerManager? GetSpawnerManager() => Find<SpawnerManager>("SpawnerManager");

    [LuaBound] public static SceneManager? GetSceneManager() => Find<SceneManager>("SceneManager");

    [LuaBound] public static DataTableManager? GetDataTableManager() => Find<DataTableManager>("DataTableManager");

    [LuaBound] public static SdkManager? GetSdkMananger() => Find<SdkManager>("SdkManager");

    [LuaBound] public static DeviceInfoManager? GetDeviceManager() => Find<DeviceInfoManager>("DeviceInfoManager");

    [LuaBound] public static PlayerAIManager? GetPlayerAIManager() => Find<PlayerAIManager>("PlayerAIManager");

    [LuaBound] public static GameManager? GetGameManager() => Find<GameManager>("GameManager");

    public static LuaManager? GetLuaManager() => Find<LuaManager>("LuaManager");

    static T? Find<T>(string name) where T : Component => AppFacade.Instance.GetManager<T>(name);
}
