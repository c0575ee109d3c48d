namespace Client;

// Visitors who come to buy: one at a time, while the player is in his school.
sealed partial class PlayerAIManager
{
    const float FirstVisitor = 2, NextVisitor = 5;

    /// <summary>Lets in whoever waits outside, and whoever comes while others still wait.</summary>
    public void StartSpawnOutDisciple()
    {
        if (!IsCallPending(nameof(IntervalSpawnOutDisciple)))
            CallEvery(nameof(IntervalSpawnOutDisciple), FirstVisitor, NextVisitor);
    }

    [ByName]
    void IntervalSpawnOutDisciple()
    {
        if (People.Instance.IsLoading || SceneMgr.sceneType != E_SceneType.Main || SceneMgr.isInOtherSchoolScene)
            return;
        if (PlayerDataMgr.Instance.OutPlayerCount == 0)
            CancelCalls(nameof(IntervalSpawnOutDisciple));
        else
            People.Instance.Load(PlayerDataMgr.Instance.DequeueOutPlayerData());
    }
}
