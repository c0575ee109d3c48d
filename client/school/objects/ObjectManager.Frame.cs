namespace Client;

/// <summary>What happens in each frame: loads from the queues, then the camera, then the pointer on the map.</summary>
public sealed partial class ObjectManager
{
    /// <summary>From a scene that may take its objects until the next one is asked for.</summary>
    bool bCanLoadModel;

    /// <summary>How many more buildings may be on their way. Each that arrives, or does not, gives its place back.</summary>
    public int buildLoadCntPerFrame { get; set; } = 10;

    public int maxBuildLoadCntPerFrame { get; set; } = 10;

    public void ResetBuildLoadCntPerFrame()
    {
        if (buildLoadCntPerFrame < 1 || buildLoadCntPerFrame > maxBuildLoadCntPerFrame)
            buildLoadCntPerFrame = maxBuildLoadCntPerFrame;
    }

    public override void MonoUpdate()
    {
        if (!bCanLoadModel)
            return;
        if (!SceneMgr.isInOtherSchoolScene)
        {
            LoadBuildings();
            People.Instance.LoadWaiting();
            LoadBuildNpcs();
        }
        else
        {
            LoadVisited();
        }
        bool isTouchOnUI = Stage.Current.IsTouchOnUI;
        if (CameraController.Instance is { } rig)
        {
            rig.isTouchOnUI = isTouchOnUI;
            if (rig.IgnoreTouchOnUI)
                rig.UpdateInfo();
        }
        if (!isTouchOnUI && !SceneMgr.isInOtherSchoolScene && GridManager.IsInstance())
            GridManager.Instance.UpdateInfo();
    }

    void LoadBuildings()
    {
        var store = BuildDataMgr.Instance;
        while (buildLoadCntPerFrame >= 1 && store.DequeueData() is { } build)
        {
            // a template shows its own decorations; others have been put into the box meanwhile
            if (isBuildLayoutMode && !build.IsFunctionBuilding || build.isStorage)
                continue;
            buildLoadCntPerFrame--;
            LoadBuild(build, null, false);
        }
        while (buildLoadCntPerFrame >= 1 && store.DequeueTemplateBuildData() is { } build)
        {
            buildLoadCntPerFrame--;
            LoadBuild(build, null, false);
            Util.CallMethod("Game.OnLoadTemplateBuildUpdate", null);
        }
    }
}
