/*
 * Shows a unit's skill effects from a pool of its own and sends out the damage of the blow.
 * SetEffectAgent has to come first, since it builds the pool that Spawn draws from. Spawn places
 * the copies at once and starts a routine that broadcasts each hit after the delay. The pool's
 * group lives outside this component's own fields, so EndPool destroys it whenever the pool is
 * replaced or the component goes.
 */
using System.Collections;

namespace Client;

/// <summary>Gives one unit effects of its own, which stay where they have appeared. Only templates of the content carry it.</summary>
[InContent]
public sealed class QVEffectMgr : Component
{
    const int MostCopies = 4;
    const string OutPoint = "EffectOutPoint";

    public string spawnPoolName = "";

    /// <summary>
    /// Read only for the error text in Spawn.
    /// </summary>
    QVAIController? m_aiController;
    Transform m_effectOutPoint = null!;
    EffectPool? m_spawnPool;
    EffectAgent? m_effectAgent;

    public void SetAIController(QVAIController aiController) => m_aiController = aiController;

    public void SetEffectAgent(EffectAgent? agent)
    {
        m_effectAgent = agent;
        if (agent == null)
            return;
        EndPool();
        // The instance id keeps the pools of units with the same name apart.
        spawnPoolName = $"{Name}Effect_{InstanceId}";
        if (agent.effectDataList.Count == 0)
            return;
        m_spawnPool = new EffectPool(spawnPoolName, MostCopies);
        m_spawnPool.Fill(this, agent, effect => $"{Name}特效没有配置预设体。  预设体名称:{effect.effectName}");
    }

    /// <summary>Shows the first effect for everybody who is hit, and lets the damage follow.</summary>
    public void Spawn(E_AnimStateType animStateType, int subIndex, int skillId, List<QVDamageData> damageDataList)
    {
        float delay = 0;
        if (m_effectAgent?.effectDataList.FirstOrDefault() is { } effect)
        {
            // A delay of 0 or less in the data means the usual one; only a unit without any effect
            // keeps the 0 from above.
            delay = effect.damageDelay > 0 ? effect.damageDelay : QVCombatMgr.UsualDamageDelay;
            if (effect.effectPrefab.IsAlive())
                Show(effect, damageDataList.Count);
            else
                LogUtil.LogError($"QVEffectMgr:Spawn an null effect prefab.{skillId}   {Name}   unitType:{m_aiController?.unitType}");
        }
        // Outside the check, so a missing effect or prefab costs the picture but not the damage.
        StartRoutine(Deliver(delay, damageDataList));
    }

    public void Despawn(Transform? tran) => m_spawnPool?.Despawn(tran.OrNull()?.Object);

    public void HideAllEffects()
    {
        // Without a pool or group the count is null, the comparison is false and the loop never
        // runs.
        for (int i = 0; i < m_spawnPool?.Group?.Transform.ChildCount; i++)
            m_spawnPool.Group.Transform.Child(i).Object.SetActive(false);
    }

    protected override void OnCreated() => m_effectOutPoint = Transform.Find(OutPoint) ?? new SceneObject(OutPoint, Transform).Transform;

    protected override void OnDisabled() => HideAllEffects();

    protected override void OnDestroyed()
    {
        EndPool();
        m_effectOutPoint.Object.DestroyNow();
        m_effectAgent = null;
    }

    void EndPool()
    {
        m_spawnPool?.Group?.DestroyNow();
        m_spawnPool = null;
    }

    /// <summary>
    /// One copy for each hit with Point, otherwise a single one: three hits ask for three copies of
    /// a Point effect, but a Line effect stops after the first copy it gets. When the pool gives
    /// none, the next turn tries again.
    /// </summary>
    void Show(EffectData effect, int hits)
    {
        SceneObject? copy = null;
        for (int i = 0; i < hits; i++)
        {
            if (copy != null && effect.effectFireType != E_EffectFireType.Point)
                return;
            copy = m_spawnPool?.Spawn(effect);
            if (copy == null)
                continue;
            QVCombatMgr.Place(copy, effect, Transform.Position, Transform.Euler);
            // A copy that has been used before already carries the trigger, and a second one would
            // move it twice.
            copy.GetOrAdd<QVEffectTrigger>();
        }
    }

    /// <summary>
    /// The list is read only after the wait, so the caller must not clear or refill it in the
    /// meantime.
    /// </summary>
    static IEnumerator Deliver(float delay, List<QVDamageData> hits)
    {
        yield return new WaitSeconds(delay);
        foreach (var hit in hits)
            MsgEvent.Broadcast(Event_Name.OnReceiveObjectDamage, hit);
    }
}
