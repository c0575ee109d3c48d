/*
 * Binds command names to actions on DebugConsole: Init registers them, and the static methods
 * below do the work on logging, scenes, the shadow, test models and bundles. Init needs a current
 * console and works once per instance. LoadModels and DestroyModels share modelList, which the
 * reset empties together with the instance.
 */
namespace Client;

/// <summary>The commands that a developer types into the console.</summary>
public sealed class QVDebugConsole
{
    const int TestModels = 9, UnloadTimes = 9;
    const string ProfilerScene = "QVProfiler", ShadowObject = "Shadow Projector";

    static QVDebugConsole? m_instance;
    static readonly List<SceneObject?> modelList = [];

    bool isInit;

    static QVDebugConsole() => App.OnReset(() =>
    {
        m_instance = null;
        modelList.Clear();
    });

    public static QVDebugConsole Instance => m_instance ??= new QVDebugConsole();

    static ProjectedShadow? Shadow => FindShadow()?.Get<ProjectedShadow>();

    /// <summary>Registers the commands, once.</summary>
    public void Init()
    {
        // Without a console isInit stays false, so a later call can still register the commands.
        if (isInit || DebugConsole.Current is not { } console)
            return;
        isInit = true;
        console.Recipient = BuildSettings.LogRecipient;
        console.Add("EnableTouch", () => console.OpensByTouch = true);
        console.Add("DisableTouch", () => console.OpensByTouch = false);
        console.Add("EnableLog", () => SwitchLog(console, true));
        console.Add("DisableLog", () => SwitchLog(console, false));
        console.Add("ChangeScene", (string scene) => ChangeScene(scene));
        console.Add("ChangeProfilerScene", () => ChangeScene(ProfilerScene));
        console.Add("OnEnableProbe", () => { });
        console.Add("OnDisableProbe", () => { });
        console.Add("OnEnableShadowBlur", (int level, float size) => BlurShadow(level, size));
        console.Add("OnDisableShaowBlur", () => FindShadow()?.SetActive(false));
        console.Add("OnChangeShadowMultiSampling", (int level) => SampleShadow(level));
        console.Add("OnStartLuaProfiler", (string address) => LogUtil.Log("连接的ip和端口::112233:" + address));
        console.Add("OnEndLuaProfiler", () => { });
        console.Add("OnExcuteGCOperator", Util.ClearMemory);
        console.Add("OnChangeQVInnerAddress", () => Util.CallMethod("Network.ChangeInnerAddress"));
        console.Add("OnShowFPS", () => { });
        console.Add("OnTestLoadModel", LoadModels);
        console.Add("OnDestoryLoadModel", DestroyModels);
        console.Add("ManaualUnloadAB", UnloadBundles);
    }

    static void SwitchLog(DebugConsole console, bool isOn)
    {
        console.OpensByTouch = isOn;
        // LogUtil reads GameConst.bDebugLog, so its plain lines and warnings start or stop here,
        // before the file writer does.
        AppConst.bDebugLog = GameConst.bDebugLog = EngineLog.Enabled = isOn;
        // Repeating EnableLog changes nothing in the writer, as StartAsyncWriteLog returns when it
        // is already writing.
        if (isOn)
            GameLogMgr.Instance.StartAsyncWriteLog();
        else
            GameLogMgr.Instance.StopAsyncWriteLog();
        Util.CallMethod("Game.EnableDebugLog", isOn);
    }

    static void ChangeScene(string scene) => LuaHelper.GetSceneManager()?.LoadBuiltInScene(scene, false);

    static void BlurShadow(int level, float size)
    {
        // OnDisableShaowBlur switches the whole object off, so it has to be switched on again
        // before the new values can show.
        FindShadow()?.SetActive(true);
        if (Shadow is { } shadow)
            (shadow.BlurLevel, shadow.BlurSize) = (level, size);
    }

    static void SampleShadow(int level)
    {
        if (Shadow is { } shadow)
            shadow.Samples = level;
    }

    /// <summary>
    /// Inactive children are searched too; otherwise a shadow that was switched off could not be
    /// found to switch it on.
    /// </summary>
    static SceneObject? FindShadow() => GameUtil.FindChild(Camera.Main?.Transform, ShadowObject, includeInactive: true)?.Object;

    static void LoadModels()
    {
        int count = 0;
        // The callbacks share the one count: a prefab that arrives during the loop logs the number
        // so far, from 0 to 8, and one that arrives later logs 9. The names run from "r2111" to
        // "r2119".
        for (int n = 1; n <= TestModels; n++, count++)
        {
            string name = "r211" + n;
            LuaHelper.GetResManager()!.LoadPrefab(AppConst.modelFileName + name, name, asset =>
            {
                // An asset of another type is stored as null, which DestroyModels skips.
                modelList.Add(asset as SceneObject);
                EngineLog.Plain($"LoadModel:::{asset as SceneObject}   {count}");
            });
        }
    }

    static void DestroyModels()
    {
        foreach (var model in modelList)
            model.OrNull()?.DestroyNow();
        modelList.Clear();
    }

    static void UnloadBundles()
    {
        for (int i = 0; i < UnloadTimes; i++)
            LuaHelper.GetResManager()?.UnloadUnusedBundle(true);
    }
}
