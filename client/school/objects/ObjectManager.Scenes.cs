namespace Client;

// What stays and what goes when the scene changes, a story plays or the player logs out.
public sealed partial class ObjectManager
{
    const int LoginScene = (int)E_SceneIDType.Login;

    void OnStartPreLoadModel(int sceneID)
    {
        bCanLoadModel = true;
        var (store, buildings) = (BuildDataMgr.Instance, Buildings.Instance);
        LogUtil.Log($"ObjectManager.OnStartPreLoadModel----->{sceneID}  {bCanLoadModel}    buildCount:{store.QueDataCount}"
            + $"  上个场景:{SceneMgr.prevSceneID}   建筑数：{buildings.Objects.Count}  {SceneMgr.isInOtherSchoolScene}");
        if (SceneMgr.prevSceneID is LoginScene or <= 0 || sceneID != GameConst.MainSceneID)
            return;
        if (buildings.Objects.Count > 0)
            HeadBuildInfoMgr.Instance.ShowAllHeadInfo();
        else
            EngineLog.Plain("压入建筑模版数据");
        // what lies in the storage box stays there; others may have come while the player was away
        store.ClearBuildDataQue();
        foreach (var build in store.GetBuildDataList().Where(build => !build.isStorage && buildings.Find(build.uid) == null))
            store.EnqueueData(build);
    }

    void OnClearPrevSceneData(int _preSceneID, int changeSceneID)
    {
        bCanLoadModel = false;
        LogUtil.Log($"准备清理上个场景数据--->{_preSceneID}  {changeSceneID}");
        if (_preSceneID is LoginScene or < 1)
            return;
        var next = SceneData.Find(changeSceneID)?.Type ?? E_SceneType.None;
        if (next is not (E_SceneType.Main or E_SceneType.Indoor))
        {
            LockedAreas.Instance.Forget();
            Buildings.Instance.DestroyGroup();
            BuildDataMgr.Instance.ClearBuildDataQue();
            GameUtil.DestroyAll(People.Instance.Others);
        }
        else if (next == E_SceneType.Indoor)
        {
            BuildingNpcs.Instance.Rest();
        }
        LogUtil.Log($"清理完上个场景建筑数据--->{Buildings.Instance.Objects.Count}  {next}");
        HeadBuildInfoMgr.Instance.HideAllHeadInfo();
        HeadUnitInfoMgr.Instance.HideAllHeadInfo();
    }

    void OnLoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        if (SceneMgr.sceneType == E_SceneType.Main)
            BuildingNpcs.Instance.GoOn();
    }

    void OnManualBackMainScene(int _preSceneID, int changeSceneID)
    {
        Util.SetGoGroupActive(People.Instance.Group, true);
        Buildings.Instance.PresentGroup?.SetActive(true);
        CameraController.Instance?.ResetForceFollowInfo();
        CameraController.Instance?.DisableDebugCamera(-1);
    }

    void OnStartNewbieStory(int storyID)
    {
        _ = People.Instance.Group; // made before the story begins
        HeadUnitInfoMgr.Instance.HideRoot();
        HeadBuildInfoMgr.Instance.HideRoot();
        PlayerAIMgr.StopAllBNUpdate();
        if (storyID != 2)
            Buildings.Instance.Group.SetActive(storyID is >= 9 and <= 11);
    }

    [LuaHidden]
    public void OnEndNewbieStory(int storyID) => Buildings.Instance.Group.SetActive(SceneMgr.sceneType != E_SceneType.Indoor);

    /// <summary>A logout leaves nothing of the school.</summary>
    void OnClearAllData()
    {
        bCanLoadModel = isBuildLayoutMode = false;
        LockedAreas.Instance.Forget();
        RoutineRunner.KillAll();
        if (GridManager.IsInstance())
            GridManager.Instance.EndBuildEditor();
        SchoolLayoutEditorPanel.Instance.Forget();
        People.Instance.Forget();
        Buildings.Instance.DestroyGroup();
        SchoolVisit.Instance.Forget();
        NewBuilding.Instance.Forget();
        BuildingLoader.Instance.ResetFree();

        BuildDataMgr.Instance.ClearAllData();
        PlayerDataMgr.Instance.ClearAllData();
        MonsterDataMgr.Instance.ClearAllData();
        RobotDataMgr.Instance.ClearAllData();
        HeadBuildInfoMgr.Instance.ClearAllData();
        HeadUnitInfoMgr.Instance.ClearAllData();
        ResManager?.UnloadAllUnuseAssetBundle(true);
        Util.CollectGC();
    }
}
