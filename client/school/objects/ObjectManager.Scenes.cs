namespace Client;

/// <summary>What stays and what goes when the scene changes, a story plays or the player logs out.</summary>
public sealed partial class ObjectManager
{
    const int LoginScene = (int)E_SceneIDType.Login;

    void OnStartPreLoadModel(int sceneID)
    {
        bCanLoadModel = true;
        var store = BuildDataMgr.Instance;
        LogUtil.Log($"ObjectManager.OnStartPreLoadModel----->{sceneID}  {bCanLoadModel}    buildCount:{store.QueDataCount}"
            + $"  上个场景:{SceneMgr.prevSceneID}   建筑数：{m_buildUnitGoDict.Count}  {SceneMgr.isInOtherSchoolScene}");
        if (SceneMgr.prevSceneID is LoginScene or <= 0 || sceneID != GameConst.MainSceneID)
            return;
        if (m_buildUnitGoDict.Count > 0)
            HeadBuildInfoMgr.Instance.ShowAllHeadInfo();
        else
            EngineLog.Plain("压入建筑模版数据");
        // what lies in the storage box stays there; others may have come while the player was away
        store.ClearBuildDataQue();
        foreach (var build in GetAllBuildData().Where(build => !build.isStorage && GetBuildingGo(build.uid ?? "") == null))
            store.EnqueueData(build);
    }

    void OnClearPrevSceneData(int _preSceneID, int changeSceneID)
    {
        bCanLoadModel = false;
        LogUtil.Log($"准备清理上个场景数据--->{_preSceneID}  {changeSceneID}");
        if (_preSceneID is LoginScene or < 1)
            return;
        using var row = DataTableMgr.GetData(changeSceneID, "SceneTemplate");
        var next = row == null ? E_SceneType.None : (E_SceneType)row.Whole("nSceneType");
        if (next is not (E_SceneType.Main or E_SceneType.Indoor))
        {
            ForgetAreas();
            m_buildUnitGoDict.Clear();
            m_buildGoGroup.OrNull()?.DestroyNow();
            BuildDataMgr.Instance.ClearBuildDataQue();
            DestroyAll(GetOtherPlayerGoDict());
        }
        else if (next == E_SceneType.Indoor)
        {
            foreach (var wanderer in Wanderers())
            {
                wanderer.StopExcuteAI();
                wanderer.Object.SetActive(false);
            }
        }
        LogUtil.Log($"清理完上个场景建筑数据--->{m_buildUnitGoDict.Count}  {next}");
        HeadBuildInfoMgr.Instance.HideAllHeadInfo();
        HeadUnitInfoMgr.Instance.HideAllHeadInfo();
    }

    void OnLoadSceneEnd(bool bReloadScene, string sceneRes)
    {
        if (SceneMgr.sceneType != E_SceneType.Main)
            return;
        foreach (var wanderer in Wanderers())
        {
            wanderer.Object.SetActive(true);
            wanderer.StartRambleAction(null, null, IgnoreAxis.Y, false);
        }
    }

    void OnManualBackMainScene(int _preSceneID, int changeSceneID)
    {
        Util.SetGoGroupActive(GetPlayerGoGroup(), true);
        m_buildGoGroup.OrNull()?.SetActive(true);
        CameraController.Instance?.ResetForceFollowInfo();
        CameraController.Instance?.DisableDebugCamera(-1);
    }

    void OnStartNewbieStory(int storyID)
    {
        GetPlayerGoGroup();
        HeadUnitInfoMgr.Instance.HideRoot();
        HeadBuildInfoMgr.Instance.HideRoot();
        PlayerAIMgr.StopAllBNUpdate();
        if (storyID != 2)
            GetBuildingGoGroup().SetActive(storyID is >= 9 and <= 11);
    }

    [LuaHidden]
    public void OnEndNewbieStory(int storyID) => GetBuildingGoGroup().SetActive(SceneMgr.sceneType != E_SceneType.Indoor);

    /// <summary>A logout leaves nothing of the school.</summary>
    void OnClearAllData()
    {
        bCanLoadModel = false;
        ForgetAreas();
        RoutineRunner.KillAll();
        foreach (string uid in GetPlayerGos().Keys)
            People.Find(uid)?.ClearAllData();
        if (GridManager.IsInstance())
            GridManager.Instance.EndBuildEditor();
        m_playerGoGroup.OrNull()?.DestroyNow();
        m_buildGoGroup.OrNull()?.DestroyNow();
        GetPlayerGos().Clear();
        m_buildUnitGoDict.Clear();
        DestroyAll(GetOtherPlayerGoDict());
        (isBuildLayoutMode, hasReconnectedAway, m_preBuildId) = (false, false, 0);
        ResetBuildLoadCntPerFrame();

        BuildDataMgr.Instance.ClearAllData();
        PlayerDataMgr.Instance.ClearAllData();
        MonsterDataMgr.Instance.ClearAllData();
        RobotDataMgr.Instance.ClearAllData();
        HeadBuildInfoMgr.Instance.ClearAllData();
        HeadUnitInfoMgr.Instance.ClearAllData();
        ResManager?.UnloadAllUnuseAssetBundle(true);
        Util.CollectGC();
    }

    /// <summary>People of the buildings who walk about.</summary>
    RambleNpcCombatCtrl[] Wanderers() => [.. m_buildNpcGoDict.Values.Select(person => person.OrNull()?.Get<RambleNpcCombatCtrl>()).OfType<RambleNpcCombatCtrl>()];

    static void DestroyAll(Dictionary<string, SceneObject> things)
    {
        foreach (var thing in things.Values.ToArray())
            thing.OrNull()?.DestroyNow();
        things.Clear();
    }
}
