namespace Client;

// What blows, heals and buffs do to the unit, and how it falls.
public partial class CombatUnitCtrl
{
    const float DieEffectAfter = 1.5f, HiddenAfter = 2.5f;

    readonly Listeners blows = new();

    /// <summary>Sets the hit points and shows them.</summary>
    public void ResetHP(long hp, long maxHp)
    {
        (this.hp, this.maxHp) = (hp, maxHp);
        UpdateHP(hp);
    }

    /// <summary>For damage that the server reports: no number, no reaction.</summary>
    public void ManualUpdateHP(long reduceHp, E_DamageType damageType) => UpdateHP(hp - reduceHp);

    /// <summary>A blow reaches somebody: the unit suffers it when the record names its uid. Nobody takes his own, not even a heal.</summary>
    public void OnReceiveObjectDamage(QVDamageData damage)
    {
        if (damage.beUuid != uuid || damage.anUuid == uuid || SceneType == E_SceneType.SchoolQieCuo || TranscriptMgr.Instance.IsSimulRoundCombat)
            return;
        if (IsLastDisciple())
            damage.damageType = E_DamageType.Dodge;
        DoHitThing(damage.anAttackGo, damage.value, damage.damageType);
    }

    /// <summary>The unit falls, and its body goes after a while.</summary>
    public void DoDeadThing()
    {
        hp = 0;
        aiController?.DoDeadThing();
        HeadUnitInfoMgr.Instance.RemoveHeadInfo(uuid);
        CallLater(nameof(DelayShowDieEffect), DieEffectAfter);
        if (LuaHelper.GetSpawnerManager()?.setPosPusInfo is { } setUp
            && (unitData.unitType == E_UnitType.Player ? setUp.isDeadVanish : setUp.isEnemyDeadVanish))
        {
            CallLater(nameof(DelayDissolve), DieEffectAfter);
            CallLater(nameof(DelayHideObj), HiddenAfter);
        }
    }

    /// <summary>Takes the fallen away, with what they ride on: back to their pool, if they came from one.</summary>
    [ByName]
    public void DelayHideObj()
    {
        if (aiController?.moveToTarget.cacheTransform.OrNull() is { } mount && mount != Transform)
            mount.Object.SetActive(false);
        string kind = unitData.unitType is E_UnitType.Player or E_UnitType.Monster ? unitData.unitType.ToString() : "";
        if (Pools.Get(kind) is { } pool && pool.IsSpawned(Object))
            pool.Despawn(Object);
        else
            Object.SetActive(false);
    }

    /// <param name="attacker">Nothing when the server has decided the blow.</param>
    protected void DoHitThing(SceneObject? attacker, long amount, E_DamageType damageType)
    {
        if (damageType == E_DamageType.Auxiliary && aiController is { IsDead: true })
            return;
        if (objectType == E_ObjectType.WorldBoss && !ActivityMgr.Instance.isKillByMe && hp - amount <= 0)
            damageType = E_DamageType.Dodge;
        if (amount != 0)
            DamageTextMgr.Instance.Emit(Transform, damageType, amount, objectType);
        if (damageType == E_DamageType.Dodge)
            return;
        if (damageType == E_DamageType.Auxiliary)
        {
            UpdateHP(hp + amount);
            return;
        }
        look?.Flash();
        aiController?.DoHitThing(attacker, hp - amount <= 0);
        UpdateHP(hp - amount);
    }

    protected virtual void AddListener()
    {
        blows.On<QVDamageData>(Event_Name.OnReceiveObjectDamage, OnReceiveObjectDamage);
        blows.On<string, QVDamageBuffData>(Event_Name.OnReceiveBuffDamage, OnReceiveBuffDamage);
        blows.On<SceneObject, E_UnitType>(Event_Name.OnSeckillingEnemy, OnSeckillingEnemy);
        blows.On<string, bool>(Event_Name.OnShiHuaBuffEffect, OnShiHuaBuffEffect);
        blows.On<CoatardBattleInfo, float>(Event_Name.OnNotifyDelayReduceHP, OnNotifyDelayReduceHP);
    }

    protected virtual void RemoveListener() => blows.End();

    void UpdateHP(long newHP)
    {
        // as long as the others fight it, the boss of all schools has something left
        if (objectType == E_ObjectType.WorldBoss && newHP <= 0)
            newHP = ActivityMgr.Instance.isKillByMe ? 0 : 1;
        ShowHP(newHP);
        hp = newHP;
        if (newHP <= 0)
            DoDeadThing();
    }

    /// <summary>In an adventure that a team has made before, its last disciple cannot be hit.</summary>
    bool IsLastDisciple() => aiController?.unitType == E_UnitType.Player && TranscriptMgr.Instance is { sceneType: E_SceneType.Transcript } run
        && run.GetPlayerLiveCount() <= 1 && !Util.IsFirstFightTran();

    void OnReceiveBuffDamage(string uid, QVDamageBuffData damage)
    {
        if (uid == uuid && hp > 0 && damage.buffData is { } buff && damage.beTheActorList.Contains(uuid))
            aiController?.AddBuffDamage(buff);
    }

    /// <summary>Strikes down everybody of the other sides.</summary>
    void OnSeckillingEnemy(SceneObject attacker, E_UnitType side)
    {
        if (unitData.unitType != side && HasAppeared())
            DoHitThing(attacker, hp, E_DamageType.Attack);
    }

    /// <summary>Those of the next wave stand in the scene already; their models wait far away.</summary>
    bool HasAppeared() => Transform.Find("Model") is not { } model || model.LocalPosition != GameConst.preSpawnPos;

    void OnShiHuaBuffEffect(string uid, bool isAdd)
    {
        if (uid == uuid)
            look?.SetStone(isAdd);
    }

    [ByName]
    void DelayDissolve() => look?.Dissolve(HiddenAfter - DieEffectAfter);

    [ByName]
    void DelayShowDieEffect() => QVCombatMgr.Instance.SpawnCommonEffect(Transform, "Die");
}
