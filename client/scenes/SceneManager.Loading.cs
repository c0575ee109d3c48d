namespace Client;

// The road of a full change of scenes: clear what belonged to the old one, load bundle and scene while the bar advances
// (LoadingBar), set up grid, camera and paths, and tell everybody that it has ended.
sealed partial class SceneManager
{
    const string ClosePanel = nameof(DelayCloseLoading);
    const float CloseAfter = 0.5f;

    readonly Queue<int> sceneIDQueue = [];

    LuaFunction? m_loadSceneEndFunc;
    /// <summary>The full load that is under way, and what the player wants after it.</summary>
    LoadRequest? fullLoad;
    (Action Start, LuaFunction? Func)? nextLoad;

    [LuaBound]
    public void LoadScene(int sceneID) => LoadScene(sceneID, null, true);

    /// <summary>A load that is under way is finished first; of several that wait only the newest counts.</summary>
    /// <param name="func">Called once when the new scene stands.</param>
    [LuaBound]
    public void LoadScene(int sceneID, LuaFunction? func, bool showLoadPanel)
    {
        if (isFullLoad)
        {
            LoadNext(() => LoadScene(sceneID, func, showLoadPanel), func);
            return;
        }
        if (SceneData.Find(sceneID) is not { } scene)
        {
            EngineLog.Error($"SceneManager.LoadScene: the table \"SceneTemplate\" has no scene {sceneID}, so nothing changes");
            func?.Dispose();
            bLoadingScene = false;
            return;
        }
        HeadBuildInfoMgr.Instance.Init();
        HeadUnitInfoMgr.Instance.Init();
        CancelCalls(ClosePanel);
        m_loadSceneEndFunc?.Dispose();
        m_loadSceneEndFunc = func;
        string sceneRes = scene.ResourceName;
        isFullLoad = isCutScene = true;
        if (Clock.Scale == 0)
            Clock.Scale = 1;
        if (showLoadPanel)
            Util.CallMethod("CutSceneCtrl.Show");

        HandleInfoBeforeLoadScene(this.sceneID, sceneID);
        this.sceneID = sceneID;
        sceneType = scene.Type;
        fullLoad = ResManager.LoadSceneAsync(AppConst.sceneFileName + sceneRes, sceneRes, false, _ =>
        {
            if (!Bar.IsRunning && isFullLoad)
                FailLoad($"The scene \"{sceneRes}\" cannot be loaded");
        });
        Util.CallMethod("Game.OnStartLoadScene", sceneID);
    }

    void HandleInfoBeforeLoadScene(int oldId, int newId)
    {
        ForgetRooms();
        isSceneComing = true;
        AbandonStory();
        EndRecruPlayerStory();
        ResManager.UnloadAllUnuseAssetBundle(false);
        prevSceneID = oldId;
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, oldId, newId);
        Util.CallMethod("Game.OnClearPrevSceneData", oldId, newId);
    }

    /// <summary>The bar and the text that tell how far the next scene is.</summary>
    [LuaBound]
    public void SetProgressInfo(UIProgressBar bar, UIText text) => Bar.Show(bar, text);

    /// <summary>A scene is on its way. A single one goes in when the bar lets it, an additive one at once.</summary>
    public void ShowProgressValue(SceneLoad op, bool isAdditive, string levelName)
    {
        if (isAdditive)
        {
            op.AllowActivation = true;
            return;
        }
        bLoadingScene = true;
        Bar.Run(op, levelName);
    }

    /// <summary>The scene's units may load, once its grid is there.</summary>
    public void PreLoadSceneData()
    {
        if (SceneData.Find(sceneID) is not { } scene)
            return;
        if (scene.Type == E_SceneType.Indoor || sceneID == LoginSceneID)
        {
            StartPreLoadModel();
            return;
        }
        string grid = scene.ResourceName.Replace("m", "mg");
        ResManager.LoadAsset(AppConst.gridConfigFileName + grid, grid, asset =>
        {
            GridManager.Instance.InitGridInfo(asset as GridDataAgent);
            StartPreLoadModel();
        });
    }

    /// <param name="bReloadScene">A full load; otherwise the player has gone in or out of a building, and may go on out of here.</param>
    public void LoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        bLoadingScene = false;
        if (!bReloadScene)
        {
            prevSceneID = sceneID;
            sceneID = RoomOf(sceneRes) ?? sceneID;
        }
        int number = switchNumber;
        Util.CallMethod("Game.OnLoadSceneEnd", prevSceneID, sceneID);
        if (number != switchNumber)
            return;
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, sceneRes);
        if (number != switchNumber)
            return;
        PlaySceneMusic();
        Util.SetQualityLevel(Util.GetQualityLevel());
        var func = m_loadSceneEndFunc;
        m_loadSceneEndFunc = null;
        using (func)
            func?.Call();
        if (Clock.Scale > 0)
            CallLater(ClosePanel, CloseAfter);
        else
            DelayCloseLoading();
        EndLoad();
    }

    [ByName]
    public void DelayCloseLoading()
    {
        isCutScene = false;
        Bar.Close();
        Util.CallMethod("CutSceneCtrl.OnDisable");
    }

    /// <summary>Queues a scene to add, once.</summary>
    [LuaBound]
    public void AddSceneID(int sceneID)
    {
        if (!sceneIDQueue.Contains(sceneID))
            sceneIDQueue.Enqueue(sceneID);
    }

    /// <summary>The id of the next scene to add, 0 when none waits.</summary>
    [LuaBound]
    public int GetNextLoadScene() => sceneIDQueue.TryDequeue(out int id) ? id : 0;

    void StartPreLoadModel()
    {
        MsgEvent.Broadcast(Event_Name.StartPreLoadModel, sceneID);
        Util.CallMethod("Game.OnPreLoadModel", prevSceneID, sceneID);
    }

    /// <summary>The old scene has been emptied by then, so the player comes home, unless there is no way there either.</summary>
    internal void FailLoad(string reason)
    {
        bool isAway = sceneID != GameConst.MainSceneID && prevSceneID is not (LoginSceneID or <= 0);
        EngineLog.Error(reason);
        bLoadingScene = isSceneComing = false;
        m_loadSceneEndFunc?.Dispose();
        m_loadSceneEndFunc = null;
        DelayCloseLoading();
        if (isAway && nextLoad == null)
            LoadNext(() => LoadScene(GameConst.MainSceneID), null);
        EndLoad();
    }

    /// <summary>Of all that is wanted during a full load only the newest counts.</summary>
    void LoadNext(Action start, LuaFunction? func)
    {
        nextLoad?.Func?.Dispose();
        nextLoad = (start, func);
    }

    void EndLoad()
    {
        isFullLoad = false;
        if (nextLoad is not { } next)
            return;
        nextLoad = null;
        next.Start();
    }

    void AbandonLoad()
    {
        fullLoad?.Withdraw();
        ForgetRooms();
        Bar.Stop();
        CancelCalls(ClosePanel);
        if (isCutScene)
            DelayCloseLoading();
        m_loadSceneEndFunc?.Dispose();
        nextLoad?.Func?.Dispose();
        (m_loadSceneEndFunc, nextLoad) = (null, null);
        isFullLoad = bLoadingScene = isSceneComing = false;
    }
}
