namespace Client;

// People go with their scene. The roots stay.
sealed partial class SpawnerManager
{
    void OnClearPrevSceneData(int preSceneID, int changeSceneID)
    {
        npcGroup.OrNull()?.SetActive(true);
        specNpcGroup.OrNull()?.SetActive(true);
        ForgetCopies();
        ForgetPeople();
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

    void OnEndNewbieStory(int storyID)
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
