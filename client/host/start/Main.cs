namespace Client;

/// <summary>
/// Starts the application when the first scene is entered. When the player comes back to that scene after a logout, all
/// that is left to do is to look after its camera.
/// </summary>
[InContent]
public sealed class Main : Component
{
    const float FieldOfView = 23;
    const int InterfaceLayer = 5, FirstHiddenLayer = 23, SecondHiddenLayer = 24;

    public SceneObject? mainCamera;

    protected override void OnFirstFrame()
    {
        LogUtil.Log("Main-->IsInit:" + AppFacade.Instance.IsInit);
        if (AppFacade.Instance.IsInit)
            RestoreCamera();
        else
            StartApplication();
    }

    static void StartApplication()
    {
        AppConst.bDebugLog = GameConst.bDebugLog = false;
        EngineLog.Enabled = App.Options.KeepLog;
        QVDebugConsole.Instance.Init();
        AppFacade.Instance.StartUp();
        if (!AppConst.bReleaseMode)
            return;
        CrashReports.Start(BuildSettings.CrashReportsId);
        CrashReports.CatchExceptions();
    }

    void RestoreCamera()
    {
        if (mainCamera.IsAlive())
        {
            if (Camera.Main == null)
                mainCamera.SetActive(true);
            return;
        }
        mainCamera = new SceneObject("Main Camera") { Tag = Camera.MainTag };
        var camera = mainCamera.Add<Camera>();
        (camera.Clear, camera.Background, camera.Fov, camera.Mask) = (ClearMode.Sky, Colour.Black, FieldOfView,
            ~(1 << InterfaceLayer | 1 << FirstHiddenLayer | 1 << SecondHiddenLayer));
        mainCamera.Add<SoundListener>();
        mainCamera.Add<LensFlare>();
    }
}
