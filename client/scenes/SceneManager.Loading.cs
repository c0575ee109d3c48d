namespace Client;

// The road of a full change of scenes: clear what belonged to the old one, load bundle and scene while the bar advances
// (see SceneManager.Progress.cs), set up grid, camera and paths, and tell everybody that it has ended.
sealed partial class SceneManager
{
    const string ClosePanel = nameof(DelayCloseLoading);
    const float CloseAfter = 0.5f;

    readonly Queue<int> sceneIDQueue = [];

    LuaFunction? m_loadSceneEndFunc;
    /// <summary>The scene of the full load that is under way, and the one that a logout has left on its way.</summary>
    string? loadingScene, abandonedScene;
    (int Id, LuaFunction? Func, bool ShowPanel)? nextLoad;

    [LuaBound]
    public void LoadScene(int sceneID) => LoadScene(sceneID, null, true);

    /// <summary>A load that is under way is finished first; of several that wait only the newest counts.</summary>
    /// <param name="func">Called once when the new scene stands.</param>
    [LuaBound]
    public void LoadScene(int sceneID, LuaFunction? func, bool showLoadPanel)
    {
        if (loadingScene != null)
        {
            nextLoad?.Func?.Dispose();
            nextLoad = (sceneID, func, showLoadPanel);
            return;
        }
        using var row = SceneRow(sceneID);
        if (row == null)
        {
            EngineLog.Error($"SceneManager.LoadScene: the table \"{SceneTable}\" has no scene {sceneID}, so nothing changes");
            func?.Dispose();
            bLoadingScene = false;
            return;
        }
        HeadBuildInfoMgr.Instance.Init();
        HeadUnitInfoMgr.Instance.Init();
        CancelCalls(ClosePanel);
        m_loadSceneEndFunc?.Dispose();
        m_loadSceneEndFunc = func;
        string sceneRes = row.Get<string>("szResourceName");
        loadingScene = sceneRes;
        isCutScene = true;
        if (Clock.Scale == 0)
            Clock.Scale = 1;
        if (showLoadPanel)
            Util.CallMethod("CutSceneCtrl.Show");

        HandleInfoBeforeLoadScene(this.sceneID, sceneID);
        this.sceneID = sceneID;
        sceneType = (E_SceneType)row.Get<int>("nSceneType");
        int load = ++loadNumber;
        ResManager.LoadSceneAsync(AppConst.sceneFileName + sceneRes, sceneRes, false, _ =>
        {
            if (load != loadNumber)
                abandonedScene = null;
            else if (!isBarRunning && loadingScene != null)
                FailLoad($"The scene \"{sceneRes}\" cannot be loaded");
        });
        Util.CallMethod("Game.OnStartLoadScene", sceneID);
    }

    void HandleInfoBeforeLoadScene(int oldId, int newId)
    {
        switchNumber++;
        m_additiveSceneDict.Clear();
        ResManager.UnloadAllUnuseAssetBundle(false);
        prevSceneID = oldId;
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, oldId, newId);
        Util.CallMethod("Game.OnClearPrevSceneData", oldId, newId);
    }

    /// <summary>The scene's units may load, once its grid is there.</summary>
    public void PreLoadSceneData()
    {
        using var row = SceneRow(sceneID);
        if (row == null)
            return;
        if (row.Get<int>("nSceneType") == (int)E_SceneType.Indoor || sceneID == LoginSceneID)
        {
            StartPreLoadModel();
            return;
        }
        string grid = row.Get<string>("szResourceName").Replace("m", "mg");
        ResManager.LoadAsset(AppConst.gridConfigFileName + grid, grid, asset =>
        {
            GridManager.Instance.InitGridInfo(asset as GridDataAgent);
            StartPreLoadModel();
        });
    }

    /// <param name="bReloadScene">A full load; otherwise the player has gone in or out of a building.</param>
    public void LoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        bLoadingScene = false;
        if (!bReloadScene)
        {
            prevSceneID = sceneID;
            sceneID = m_additiveSceneDict.Values.FirstOrDefault(scene => scene.sceneRes == sceneRes)?.sceneId ?? sceneID;
        }
        Util.CallMethod("Game.OnLoadSceneEnd", prevSceneID, sceneID);
        MsgEvent.Broadcast(Event_Name.LoadSceneEnd, true, sceneRes);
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
        (progressBar, progressBarText) = (null, null);
        isCutScene = false;
        if (App.FrameRate == HurriedFrameRate)
            App.FrameRate = AppConst.GameFrameRate;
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

    void FailLoad(string reason)
    {
        EngineLog.Error(reason);
        bLoadingScene = false;
        m_loadSceneEndFunc?.Dispose();
        m_loadSceneEndFunc = null;
        DelayCloseLoading();
        EndLoad();
    }

    void EndLoad()
    {
        loadingScene = null;
        if (nextLoad is not { } next)
            return;
        nextLoad = null;
        LoadScene(next.Id, next.Func, next.ShowPanel);
    }

    void AbandonLoad()
    {
        if (loadingScene != null)
            abandonedScene = loadingScene;
        loadNumber++;
        switchNumber++;
        m_additiveSceneDict.Clear();
        StopBar();
        CancelCalls(ClosePanel);
        if (isCutScene)
            DelayCloseLoading();
        m_loadSceneEndFunc?.Dispose();
        nextLoad?.Func?.Dispose();
        (m_loadSceneEndFunc, nextLoad, loadingScene, bLoadingScene) = (null, null, null, false);
    }
}
