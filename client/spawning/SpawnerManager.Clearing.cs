namespace Client;

// People go with their scene. The roots stay.
sealed partial class SpawnerManager
{
    void OnClearPrevSceneData(int preSceneID, int changeSceneID)
    {
        npcGroup.OrNull()?.SetActive(true);
        specNpcGroup.OrNull()?.SetActive(true);
        m_setPosPusInfo = null;
        ForgetCopies();
        ForgetPeople();
    }

    /// <summary>Clears the scene for a fight in the same place.</summary>
    public void ManualClearPrevSceneData() => OnClearPrevSceneData(0, 0);

    /// <summary>Ends the run, with everybody in it.</summary>
    public void ClearSchoolBattleData() => throw new NotImplementedException();

    /// <summary>Prepares a fight in the scene that is there already.</summary>
    public void OnStartEnterSceneCombat() => OnStartPreLoadModel(SceneMgr.sceneID);

    /// <summary>Prepares a fight among people who stay away meanwhile.</summary>
    public void ManualTriggerStartPreLoadModel(int sceneID)
    {
        npcGroup.OrNull()?.SetActive(false);
        specNpcGroup.OrNull()?.SetActive(false);
        OnStartPreLoadModel(sceneID);
    }

    void OnManualBackMainScene(int prevSceneID, int changeSceneID)
    {
        OnClearPrevSceneData(prevSceneID, changeSceneID);
        OnStartPreLoadModel(changeSceneID);
    }

    void OnClearAllData()
    {
        ForgetCopies();
        ForgetPeople();
    }

    void OnStartNewbieStory(int storyID)
    {
        npcGroup.OrNull()?.SetActive(false);
        monsterGroup.OrNull()?.SetActive(false);
    }

    [LuaHidden]
    public void OnEndNewbieStory(int storyID)
    {
        npcGroup.OrNull()?.SetActive(true);
        specNpcGroup.OrNull()?.SetActive(true);
        monsterGroup.OrNull()?.SetActive(true);
    }

    void ForgetPeople()
    {
        awaited.Clear();
        m_npcDatas.Clear();
        NpcCtrlsDict.Clear();
        m_npcGoDict.Clear();
        DestroyPrevGroupModels(npcGroup.OrNull());
        DestroyPrevGroupModels(specNpcGroup.OrNull());
    }

    static void DestroyPrevGroupModels(SceneObject? parentGo)
    {
        for (int i = 0; i < parentGo?.Transform.ChildCount; i++)
        {
            var unit = parentGo.Transform.Child(i).Object;
            if (unit.Get<CombatUnitCtrl>() is { } known)
                HeadUnitInfoMgr.Instance.RemoveHeadInfo(known.uuid);
            unit.DestroyLater();
        }
    }
}
