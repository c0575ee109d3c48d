using System.Collections;

namespace Client;

/// <summary>
/// The component of the first scene: shows the splash while the next scene loads behind it. The start-up goes on when both
/// are done.
/// </summary>
[InContent]
public sealed class LaunchSplashScreens : Component
{
    const string Package = "SplashScreen", BuiltInPackage = "UI/SplashScreen", Console = "DebugConsole", Icon = "SplashScreen/sign";
    const int AbovePanel = 10;
    const float PauseAfterFirst = 0.4f, PauseAfterSecond = 0.45f;

    public string levelToLoad = "";
    public string[] movieFilePaths = [];

    bool _isPlayFinish;
    SceneLoad? _reqScene;
    UIComponent? m_splashMainView;

    static GameManager? Game => World.Find("GameManager")?.Get<GameManager>();

    /// <summary>Takes the splash away. Whoever comes last, this or the update panel, starts the game.</summary>
    public void EnterLogin()
    {
        m_splashMainView?.Dispose();
        m_splashMainView = null;
        Packages.Remove(Package);
        AppConst.LanunchAnimFinish = true;
        Game?.Init();
    }

    protected override void OnCreated()
    {
        App.FrameRate = AppConst.GameFrameRate;
        (AppConst.IsFirstLanuch, AppConst.LanunchAnimFinish) = (true, false);
        if (!Device.IsPhone && !DebugConsole.Exists && Assets.BuiltIn<SceneObject>(Console) is { } template)
            template.Copy().Name = Console;
    }

    protected override void OnFirstFrame()
    {
        Packages.Add(BuiltInPackage);
        if (Packages.Texture(Icon) is { } icon)
            App.Form.Window.SetIcon(icon);
        m_splashMainView = Packages.Create(Package, "Main") as UIComponent;
        DeviceInfoManager.HideStartSplash();
        if (m_splashMainView != null)
        {
            var root = Stage.Current.Root;
            // it fades away over the update panel, which is shown before its end
            (m_splashMainView.Size, m_splashMainView.Order) = (root.Size, AbovePanel);
            m_splashMainView.Follow(root, Relation.Size);
            root.Add(m_splashMainView);
        }
        if (Scenes.BuiltInCount > 0 && levelToLoad != "" && (_reqScene = Scenes.LoadAsync(levelToLoad, additive: true)) != null)
            StartRoutine(OnShowProgressValue(_reqScene));
        Util.Log("开始播放闪屏");
        if (m_splashMainView?.TransitionOf("t0") is { } transition)
        {
            transition.SetHook("showUpdate", () => Game?.ShowUpdatePanel());
            transition.Play(completed: () => Finish("闪屏--播放完毕->>>"));
        }
        else
        {
            Finish("闪屏--播放完毕->>>");
        }
        if (movieFilePaths.Length > 0)
            StartRoutine(StartPlayVideo());
    }

    IEnumerator OnShowProgressValue(SceneLoad request)
    {
        request.AllowActivation = false;
        yield return null;
        request.AllowActivation = true;
        // whatever ends while the scene is still on its way has nobody else to tell
        while (!request.IsDone)
        {
            yield return null;
            if (!_isPlayFinish || request.Progress < SceneLoad.Ready)
                continue;
            yield return RoutineConst.WaitForFrame;
            yield return RoutineConst.WaitForFrame;
            EnterLogin();
            yield break;
        }
    }

    /// <summary>A failure while a video is stored ends this, and the splash goes on without videos.</summary>
    IEnumerator StartPlayVideo()
    {
        if (Device.IsPhone)
        {
            foreach (string name in movieFilePaths)
            {
                if (Folders.Inside(Folders.Persistent, name) is not { } path || File.Exists(path))
                    continue;
                var read = LocalReader.Read(Util.AppContentRelativePath + name);
                yield return read;
                Files.Replace(path, read.Result as byte[] ?? throw new IOException(read.Error));
                yield return null;
            }
            float[] pauses = [PauseAfterFirst, PauseAfterSecond];
            for (int i = 0; i < movieFilePaths.Length && i < pauses.Length; i++)
            {
                yield return Device.PlayVideo(movieFilePaths[i]);
                yield return new WaitSeconds(pauses[i]);
                yield return RoutineConst.WaitForFrame;
            }
        }
        Finish("");
    }

    void Finish(string message)
    {
        _isPlayFinish = true;
        if (_reqScene is { Progress: < SceneLoad.Ready })
            return;
        Util.Log(message);
        EnterLogin();
    }
}
