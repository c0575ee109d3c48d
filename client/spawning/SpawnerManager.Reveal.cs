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
                Show(slot.tran!, slot.bornPos);
            else if (slot.objectType is E_ObjectType.Player or E_ObjectType.Robot)
                Reveal(slot.tran!, slot.bornPos, isLate: false);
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
        StartRoutine(OnStartShowMonsterBiology(slot.tran!, slot.bornPos, slot.objectType != E_ObjectType.WorldBoss, slot.isShowSpawnFX ? BirthTakes : 0));
        return true;
    });

    /// <param name="bornPos">Where a mount is to appear that carries its rider.</param>
    /// <param name="isLate">The others may be fighting already.</param>
    internal void Reveal(Transform model, Vector3 bornPos, bool isLate)
    {
        QVCombatMgr.Instance.SpawnCommonEffect(bornPos, model.Euler, "PlayerBorn");
        StartRoutine(RevealLater(model, bornPos, isLate && TranscriptMgr.Instance.IsFighting));
    }

    IEnumerator RevealLater(Transform model, Vector3 bornPos, bool joinsFight)
    {
        yield return new WaitSeconds(RevealTakes);
        if (!model.IsAlive())
            yield break;
        Show(model, bornPos);
        if (joinsFight || SceneMgr.sceneType == E_SceneType.WorldBoss && TranscriptMgr.Instance.IsEnterCmobatPrepare)
            (FighterOf(model)?.aiController as QVPlayerAIController)?.ManualNofityEnterCombat();
        else if (SceneMgr.sceneType == E_SceneType.SchoolQieCuo)
            model.Parent?.Object.SetActive(true);
    }

    IEnumerator OnStartShowMonsterBiology(Transform model, Vector3 bornPos, bool isEnterCombat, float waitTime)
    {
        if (waitTime > 0)
            yield return new WaitSeconds(waitTime);
        if (!model.IsAlive())
            yield break;
        Show(model, bornPos);
        if (!isEnterCombat || FighterOf(model) is not { } monster)
            yield break;
        GiveHitPoints(monster);
        (monster.aiController as QVMonsterAIController)?.ManualNofityEnterCombat();
    }

    IEnumerator CheckPreSpawnDataFinish()
    {
        yield return new WaitSeconds(ReleasedAfter);
        if (SceneMgr.sceneType != E_SceneType.WorldBoss)
            InitPreSpawnData();
    }

    /// <summary>The scripts give hit points before a fight. Whoever comes after that has those of its kind, or the first blow would fell it.</summary>
    static void GiveHitPoints(CombatUnitCtrl monster)
    {
        if (monster.hp <= 0 && BiologyRow.Find(monster.unitData.tempId) is { HitPoints: > 0 } row)
            monster.ResetHP(row.HitPoints, row.HitPoints);
    }

    void Show(Transform model, Vector3 bornPos)
    {
        if (CarriesRider(model))
            model.Position = bornPos;
        else
            model.LocalPosition = Vector3.Zero;
        model.Object.SetActive(true);
        FighterOf(model)?.ShowHead();
    }

    /// <summary>Models hang below their fighter, but the mount of a disciple carries him.</summary>
    bool CarriesRider(Transform model) => model.Parent == playersGroup.OrNull()?.Transform;

    CombatUnitCtrl? FighterOf(Transform model) =>
        CarriesRider(model) ? model.Object.Below<CombatUnitCtrl>(inactive: true) : model.Parent?.Object.Get<CombatUnitCtrl>();

    /// <summary>Goes through the places of the scene whose units are there, and takes those away that have been used.</summary>
    void Release(Func<PreSpawnData, bool> use)
    {
        foreach (var slot in PreSpawnData.spawnDataList.ToArray())
        {
            if (slot.sceneID != SceneMgr.sceneID || !slot.IsLoadedFinish)
                continue;
            if (slot.tran is { Parent: { } holder } model)
            {
                if (!CarriesRider(model))
                    Util.SetPosYFromGround(holder);
                if (!use(slot))
                    continue;
            }
            PreSpawnData.spawnDataList.Remove(slot);
            slot.Dispose();
        }
    }
}
