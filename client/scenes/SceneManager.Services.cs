namespace Client;

// Small things that the scripts want of the scene, the camera and the device.
sealed partial class SceneManager
{
    const string SceneRootTag = "SceneResRoot", RoleCreationScene = "m1000";

    static readonly Vector3 OutOfSight = new(-2000, 0, -2000);

    LuaFunction? _gesturePichCallback;

    /// <summary>Takes the camera to a place of its own until RestoreDebugCamera. A lookSpeed of −1 does it at once.</summary>
    /// <param name="fielView">The distance of the zoom.</param>
    /// <param name="lookSpeed">−1 jumps there.</param>
    [LuaBound]
    public void EnableDebugCamera(Vector3 pos, Vector3 eulerAngle, float fielView, bool isHideUnitHUD, bool isHideBuildHUD, float lookSpeed)
    {
        if (CameraController.Instance is not { } camera)
            return;
        if (isHideUnitHUD)
            HeadUnitInfoMgr.Instance.HideRoot();
        if (isHideBuildHUD)
            HeadBuildInfoMgr.Instance.HideRoot();
        camera.ResetForceFollowInfo();
        camera.EnableDebugCamera(pos, eulerAngle, fielView, lookSpeed);
    }

    /// <summary>The camera goes back to where the player had it.</summary>
    [LuaBound]
    public void RestoreDebugCamera(bool isShowHUDUI)
    {
        if (isShowHUDUI)
            ShowHeadInfo();
        CameraController.Instance?.DisableDebugCamera(-1);
    }

    /// <summary>Back to another pose than the one before.</summary>
    [LuaBound]
    public void RestoreSpecDebugCamera(Vector3 pos, Vector3 eulerAngle, float fielView, bool isShowHUDUI, float lookSpeed)
    {
        if (isShowHUDUI)
            ShowHeadInfo();
        CameraController.Instance?.DisableSpecDebugCamera(pos, eulerAngle, fielView, lookSpeed);
    }

    /// <summary>The function hears of it when two fingers change the zoom. There is one at a time.</summary>
    [LuaBound]
    public void AddGesturePinchListener(LuaFunction func)
    {
        _gesturePichCallback?.Dispose();
        _gesturePichCallback = func;
        CameraController.Instance?.onGesturePinchValueChange =
            (change, first, second, count) => _gesturePichCallback?.Call(change, first, second, count);
    }

    /// <summary>Nobody hears of the zoom any more.</summary>
    [LuaBound]
    public void ClearGesturePinchListener()
    {
        _gesturePichCallback?.Dispose();
        _gesturePichCallback = null;
        if (CameraController.Instance is { } camera)
            camera.onGesturePinchValueChange = null;
    }

    /// <summary>Opens or closes the developer console, made at its first use.</summary>
    [LuaBound]
    public void EnableDebugConsole()
    {
        if (!DebugConsole.Exists && Assets.BuiltIn<SceneObject>("DebugConsole")?.Copy() is { } console)
            console.Name = console.Name.Replace("(Clone)", "");
        DebugConsole.Current?.Toggle();
    }

    /// <summary>Shows or hides the scene's cameras, and moves its things into place or out of sight.</summary>
    [LuaBound]
    public void SetSceneRootActive(bool isActive)
    {
        foreach (var root in Scenes.Active.Roots.ToArray())
        {
            if (root.Tag == Camera.MainTag)
                root.SetActive(isActive);
            else if (root.Tag == SceneRootTag)
                root.Transform.Position = isActive ? Vector3.Zero : OutOfSight;
        }
    }

    /// <summary>Whether the player is choosing a new role.</summary>
    [LuaBound]
    public bool IsCreateroleScene() => Scenes.Active.Name == RoleCreationScene;

    /// <summary>Loads a scene that came with the program, and does nothing else.</summary>
    [LuaBound]
    public void LoadBuiltInScene(string sceneName, bool isAdditive) => Scenes.Load(sceneName, isAdditive);

    /// <summary>Loads a scene that came with the program while the game goes on. Nothing for an unknown one.</summary>
    /// <param name="isAdditive">The scenes that are open stay.</param>
    [LuaBound]
    public SceneLoad? LoadBuiltInSceneAsync(string sceneName, bool isAdditive) => Scenes.LoadAsync(sceneName, isAdditive);

    /// <summary>False for a scene that is not open.</summary>
    [LuaBound]
    public bool UnloadBuiltInScene(string sceneName) => Scenes.Unload(sceneName);

    static void ShowHeadInfo()
    {
        HeadUnitInfoMgr.Instance.ShowRoot();
        HeadBuildInfoMgr.Instance.ShowRoot();
    }
}
