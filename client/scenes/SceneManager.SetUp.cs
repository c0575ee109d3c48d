namespace Client;

// What a scene needs once its objects stand: camera and paths.
sealed partial class SceneManager
{
    public void InitActiveSceneInfo(bool bReloadScene, string sceneRes)
    {
        isSceneComing = false;
        using var row = Tables.Row(sceneID, "SceneTemplate");
        if (row == null)
            return;
        var camera = CameraController.Create();
        camera.Init(ReadCamera(row));
        if (bReloadScene)
            InitAStartPathData(null);
        BeginStories();
    }

    /// <summary>Loads the scene's paths, unless that has begun. The callback comes in every case.</summary>
    public void InitAStartPathData(Action? callback)
    {
        var paths = AStarPathManager.Instance;
        var scene = paths.IsInitPath ? null : SceneData.Find(sceneID);
        paths.IsInitPath = true;
        if (scene == null)
        {
            callback?.Invoke();
            return;
        }
        string name = scene.ResourceName.Replace("m", "ap");
        paths.IsReqLoadData = true;
        int change = paths.Changes;
        Util.Log($"SceneManager.InitAStartPathData:{callback}    {name}    {paths.astarPath}    {PathSystem.Active}");
        ResManager.LoadAssetAsync(AppConst.astarPathConfigFileName + name, name, asset =>
        {
            Util.Log($"AStart Data load complete:{asset}    {name}    {paths.astarPath}    {PathSystem.Active}");
            // the player may have gone on to a scene with other paths
            if (change == paths.Changes)
            {
                paths.IsReqLoadData = false;
                paths.InitPath(asset as TextAsset);
            }
            callback?.Invoke();
        });
    }

    void OnInitActiveScene(bool bReloadScene, string sceneRes)
    {
        Util.ClearMemory();
        // whatever hid them, a room or a fight before the gates, is over now
        if (bReloadScene && sceneID == GameConst.MainSceneID && !isInStory)
            Buildings.Instance.ActiveBuildGos();
        InitActiveSceneInfo(bReloadScene, sceneRes);
    }

    CameraData ReadCamera(LuaTable row)
    {
        return new CameraData
        {
            upEdgeLimit = Number("iUpEdgeLimit"), downEdgeLimit = Number("iDownEdgeLimit"),
            leftEdgeLimit = Number("iLeftEdgeLimit"), rightEdgeLimit = Number("iRightEdgeLimit"),
            sensitivity = Number("iSensitivity"), smoothSpeed = Number("iSmoothSpeed"),
            zoomSensitivity = Number("iZoomSensitivity"), zoomSpeed = Number("iZoomSpeed"),
            minZoomAmount = Number("iMinZoomAmount"), maxZoomAmount = Number("iMaxZoomAmount"),
            defaultFov = Number("iDefaultFov"), defaultZoom = Number("iDefaultZoom"),
            position = Place("szPosition"), rotation = Place("szRotation"),
            AOV = E_SceneCameraAOV.Incline_45, isRenderGrid = sceneID == GameConst.MainSceneID,
        };

        float Number(string field) => row[field] is double number ? (float)number : 0;

        Vector3 Place(string field)
        {
            using var place = row[field] as LuaTable;
            return place == null ? default : new Vector3(place.Number("x"), place.Number("y"), place.Number("z"));
        }
    }
}
