using System.Collections;

namespace Client;

// Scenes inside buildings stand beside the scene that the player comes from, which is hidden meanwhile.
sealed partial class SceneManager
{
    /// <summary>A scene that stands, or will stand, beside others.</summary>
    sealed class AdditiveSceneInfo(int sceneId, string sceneRes, E_SceneType sceneType)
    {
        public int sceneId { get; } = sceneId;
        public string sceneRes { get; } = sceneRes;
        public E_SceneType sceneType { get; } = sceneType;
        public bool isLoaded;
        public SceneObject? rootGo;
    }

    const float LongestWait = 30, FuncAfter = 0.5f;

    static readonly Vector3 FollowInSchool = new(-45, 13, 38), FollowIndoors = new(14.1f, 30.5f, 14.6f);

    readonly Dictionary<int, AdditiveSceneInfo> m_additiveSceneDict = [];

    [LuaBound]
    public void LoadIndoorScene(int sceneId) => LoadIndoorScene(sceneId, null);

    /// <summary>Goes into a building, or back out.</summary>
    /// <param name="func">Called once, half a second after the player has arrived.</param>
    [LuaBound]
    public void LoadIndoorScene(int sceneId, LuaFunction? func)
    {
        if (isFullLoad)
        {
            LoadNext(() => LoadIndoorScene(sceneId, func), func);
            return;
        }
        if (sceneId == sceneID)
        {
            func?.Dispose();
            return;
        }
        var scene = m_additiveSceneDict.ContainsKey(sceneId) ? null : SceneData.Find(sceneId);
        if (scene == null && !m_additiveSceneDict.ContainsKey(sceneId))
        {
            EngineLog.Error("SceneManager.LoadIndoorScene:Load scene error,the scene id error or configuration doese not exist!" + sceneId);
            func?.Dispose();
            return;
        }
        bLoadingScene = isSceneComing = true;
        AbandonStory();
        RegisterCurrentScene();
        MsgEvent.Broadcast(Event_Name.ClearPrevSceneData, sceneID, sceneId);
        Util.ClearMemory();
        Util.CallMethod("Game.OnStartLoadScene", sceneId);
        (prevSceneID, sceneID) = (sceneID, sceneId);
        int number = ++switchNumber;
        if (scene == null)
        {
            LoadIndoorSceneCompleted(func);
            if (m_additiveSceneDict[sceneId].sceneType == E_SceneType.Main)
                UnloadIndoorScenes();
            return;
        }
        Util.LogWarning("LoadIndoorScene：加载室内场景时，室内场景没有预加载到内存中:" + sceneId);
        string sceneRes = scene.ResourceName;
        m_additiveSceneDict[sceneId] = new AdditiveSceneInfo(sceneId, sceneRes, E_SceneType.Indoor);
        ResManager.LoadSceneAsync(AppConst.sceneFileName + sceneRes, sceneRes, true, _ =>
        {
            if (number == switchNumber)
                LoadIndoorSceneCompleted(func);
            else
                PutAway(sceneId, sceneRes, func);
        });
    }

    /// <summary>Loads a scene ahead of time.</summary>
    public void CheckAdditiveSceneLoaded(int sceneID)
    {
        if (m_additiveSceneDict.ContainsKey(sceneID))
        {
            Util.LogWarning("Load Add Scene:The loaded scene already exists and is not allowed to be reloaded." + sceneID);
            return;
        }
        if (SceneData.Find(sceneID)?.ResourceName is not { } sceneRes)
            return;
        m_additiveSceneDict[sceneID] = new AdditiveSceneInfo(sceneID, sceneRes, E_SceneType.Login);
        ResManager.LoadSceneAsync(AppConst.sceneFileName + sceneRes, sceneRes, true, null);
    }

    /// <summary>The object that carries the whole content of an open scene.</summary>
    public static SceneObject? GetSceneRootGoByName(string sceneName) => Scenes.Open
        .FirstOrDefault(scene => scene.IsLoaded && scene.Name == sceneName)?.Roots
        .FirstOrDefault(root => root.Name == sceneName && root.Tag == SceneRootTag);

    /// <summary>A full change takes them all away, and nobody waits for one any more.</summary>
    void ForgetRooms()
    {
        switchNumber++;
        m_additiveSceneDict.Clear();
    }

    int? RoomOf(string sceneRes) => m_additiveSceneDict.Values.FirstOrDefault(scene => scene.sceneRes == sceneRes)?.sceneId;

    void RegisterCurrentScene()
    {
        if (m_additiveSceneDict.ContainsKey(sceneID))
            return;
        var root = World.FindTag(SceneRootTag);
        m_additiveSceneDict[sceneID] = new AdditiveSceneInfo(sceneID, root?.Name ?? "", sceneType) { rootGo = root };
    }

    void LoadIndoorSceneCompleted(LuaFunction? func)
    {
        bool isSchool = sceneID == GameConst.MainSceneID;
        sceneType = isSchool ? E_SceneType.Main : E_SceneType.Indoor;
        if (Camera.Main is { } camera)
            (camera.Clear, camera.Background) = isSchool ? (ClearMode.Sky, new Colour(0, 0, 1)) : (ClearMode.Colour, Colour.Black);
        // the player may have gone on from a room that never came, or come from far away
        foreach (var other in m_additiveSceneDict.Values.Where(scene => scene.sceneId != sceneID))
            other.rootGo.OrNull()?.SetActive(false);
        if (!isSchool)
            Buildings.Instance.Group.SetActive(false);
        StartRoutine(ShowScene(m_additiveSceneDict[sceneID], switchNumber, func));
    }

    /// <summary>The objects of a scene may come later than its load ends.</summary>
    IEnumerator ShowScene(AdditiveSceneInfo scene, int number, LuaFunction? func)
    {
        double end = Clock.ExactNow + LongestWait;
        while ((scene.rootGo = scene.rootGo.OrNull() ?? GetSceneRootGoByName(scene.sceneRes)) == null && Clock.ExactNow < end)
        {
            yield return null;
            if (number != switchNumber)
            {
                func?.Dispose();
                yield break;
            }
        }
        if (scene.rootGo == null)
            EngineLog.Error($"The scene \"{scene.sceneRes}\" has no root object of its name with the tag \"{SceneRootTag}\"; it stays empty");
        scene.rootGo?.SetActive(true);
        scene.isLoaded = true;
        if (scene.sceneId == GameConst.MainSceneID)
            Buildings.Instance.ActiveBuildGos();
        InitIndoorLoadEndInfo(scene.sceneRes, number, func);
    }

    /// <summary>A switch that another change has overtaken stops wherever it is.</summary>
    void InitIndoorLoadEndInfo(string sceneRes, int number, LuaFunction? func)
    {
        InitActiveSceneInfo(false, sceneRes);
        InitAStartPathData(() =>
        {
            if (number == switchNumber)
                LoadSceneEnd(false, sceneRes);
            if (number == switchNumber)
                MsgEvent.Broadcast(Event_Name.StartPreLoadModel, sceneID);
            if (number == switchNumber)
                RoutineRunner.Run(DelayCallbackLuaFunc(FuncAfter, func));
            else
                func?.Dispose();
        });
    }

    IEnumerator DelayCallbackLuaFunc(float delay, LuaFunction? func)
    {
        yield return new WaitSeconds(delay);
        using (func)
            func?.Call();
        string? followed = QVGlobalData.Instance.FollowPlayerUid;
        if (!string.IsNullOrEmpty(followed) && People.Instance.Disciples.GetValueOrDefault(followed).OrNull() is { } disciple)
        {
            var offset = sceneType == E_SceneType.Main ? FollowInSchool : FollowIndoors;
            CameraController.Instance?.SetFollowTarget(disciple.Transform, offset, false, ConsiderAxis.Y);
        }
    }

    /// <summary>A scene that came when the player had gone elsewhere: kept for later, or let go after a full change.</summary>
    void PutAway(int sceneId, string sceneRes, LuaFunction? func)
    {
        func?.Dispose();
        if (m_additiveSceneDict.ContainsKey(sceneId))
            GetSceneRootGoByName(sceneRes)?.SetActive(sceneId == sceneID);
        else
            Scenes.Unload(sceneRes);
    }

    void UnloadIndoorScenes()
    {
        foreach (var scene in m_additiveSceneDict.Values.Where(scene => scene.sceneType == E_SceneType.Indoor).ToArray())
        {
            scene.rootGo.OrNull()?.SetActive(false);
            Scenes.UnloadAsync(scene.sceneRes);
            m_additiveSceneDict.Remove(scene.sceneId);
        }
    }
}
