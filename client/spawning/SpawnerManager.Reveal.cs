using System.Collections;

namespace Client;

// Fighters that are there before their time wait with their models far away, until the scene stands or their wave is fought.
sealed partial class SpawnerManager
{
    const float ReleasedAfter = 0.5f, RevealTakes = 1, BirthTakes = 0.35f;

    /// <summary>The fighters of the scene have been released: whoever comes now appears at once.</summary>
    internal bool HasReleased { get; private set; }

    public void SetPreSpawnData(string uuid, Transform model, Vector3 bornPos, E_ObjectType objectType)
    {
        var run = TranscriptMgr.Instance;
        if (run.sceneType == E_SceneType.Other
            && Util.CallMethod("CombatManager.IsPreSpawnData", E_SceneType.Other, SceneMgr.sceneID, objectType) is not [true, ..]
            || run.sceneType == E_SceneType.SchoolQieCuo && objectType == E_ObjectType.Player)
            return;
        var slot = PreSpawnData.GetFreeSpawnData(SceneMgr.sceneID, objectType);
        (slot.modelPointAnchor, slot.isShowSpawnFX, slot.sceneID) = (ModelPointAnchor.Center, true, SceneMgr.sceneID);
        (slot.uuid, slot.tran, slot.bornPos) = (uuid, model, bornPos);
        if (HeadUnitInfoMgr.Instance.TryGetHeadInfo(uuid, out var view))
            view.Hide();
    }

    /// <summary>Shows the disciples and robots of the scene. Monsters wait for the fight of their wave.</summary>
    public void InitPreSpawnData()
    {
        HasReleased = true;
        Release(slot =>
        {
            if (!slot.isShowSpawnFX)
                Show(slot.tran!);
            else if (slot.objectType is E_ObjectType.Player or E_ObjectType.Robot)
                Reveal(slot.tran!, isLate: false);
            else
                return false;
            return true;
        });
    }

    /// <summary>Shows the monsters of the wave that is fought, who strike at once.</summary>
    internal void ShowMonsters() => Release(slot =>
    {
        if (slot.isShowSpawnFX)
        {
            if (slot.objectType is not (E_ObjectType.NormalMonster or E_ObjectType.Boss) || slot.spawnID != TranscriptMgr.Instance.curSpawnID)
                return false;
            QVCombatMgr.Instance.SpawnCommonEffect(slot.tran!.Parent!, "Born");
        }
        StartRoutine(OnStartShowMonsterBiology(slot.tran!, slot.objectType != E_ObjectType.WorldBoss, slot.isShowSpawnFX ? BirthTakes : 0));
        return true;
    });

    /// <param name="isLate">The others may be fighting already.</param>
    internal void Reveal(Transform model, bool isLate)
    {
        QVCombatMgr.Instance.SpawnCommonEffect(model.Parent!, "PlayerBorn");
        StartRoutine(RevealLater(model, isLate && TranscriptMgr.Instance.IsFighting));
    }

    IEnumerator RevealLater(Transform model, bool joinsFight)
    {
        yield return new WaitSeconds(RevealTakes);
        if (!model.IsAlive())
            yield break;
        Show(model);
        if (joinsFight || SceneMgr.sceneType == E_SceneType.WorldBoss && TranscriptMgr.Instance.IsEnterCmobatPrepare)
            model.Parent?.Object.Get<QVPlayerAIController>()?.ManualNofityEnterCombat();
        else if (SceneMgr.sceneType == E_SceneType.SchoolQieCuo)
            model.Parent?.Object.SetActive(true);
    }

    IEnumerator OnStartShowMonsterBiology(Transform model, bool isEnterCombat, float waitTime)
    {
        if (waitTime > 0)
            yield return new WaitSeconds(waitTime);
        if (!model.IsAlive())
            yield break;
        Show(model);
        if (!isEnterCombat || model.Parent?.Object is not { } monster)
            yield break;
        GiveHitPoints(monster);
        monster.Get<QVMonsterAIController>()?.ManualNofityEnterCombat();
    }

    IEnumerator CheckPreSpawnDataFinish()
    {
        yield return new WaitSeconds(ReleasedAfter);
        if (SceneMgr.sceneType != E_SceneType.WorldBoss)
            InitPreSpawnData();
    }

    /// <summary>The scripts give hit points before a fight. Whoever comes after that has those of its kind, or the first blow would fell it.</summary>
    static void GiveHitPoints(SceneObject monster)
    {
        if (monster.Get<CombatUnitCtrl>() is { hp: <= 0 } unit && BiologyRow.Find(unit.unitData.tempId) is { HitPoints: > 0 } row)
            unit.ResetHP(row.HitPoints, row.HitPoints);
    }

    static void Show(Transform model)
    {
        model.LocalPosition = Vector3.Zero;
        model.Object.SetActive(true);
        model.Parent?.Object.Get<CombatUnitCtrl>()?.ShowHead();
    }

    /// <summary>Goes through the places of the scene whose units are there, and takes those away that have been used.</summary>
    void Release(Func<PreSpawnData, bool> use)
    {
        foreach (var slot in PreSpawnData.spawnDataList.ToArray())
        {
            if (slot.sceneID != SceneMgr.sceneID || !slot.IsLoadedFinish)
                continue;
            if (slot.tran?.Parent is { } holder)
            {
                Util.SetPosYFromGround(holder);
                if (!use(slot))
                    continue;
            }
            PreSpawnData.spawnDataList.Remove(slot);
            slot.Dispose();
        }
    }
}
