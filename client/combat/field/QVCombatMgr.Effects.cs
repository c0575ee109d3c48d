namespace Client;

// What a fight shows, and when its blows land.
public sealed partial class QVCombatMgr
{
    /// <summary>Between a blow and its damage, when its effect does not say.</summary>
    internal const float UsualDamageDelay = 0.1f;

    const int MostCopies = 6;

    readonly EffectPool m_commonEffectPool = new("CombatCommonEffect", MostCopies), m_skillEffectPool = new("CombatSkillEffect", MostCopies),
        m_buffEffectPool = new("CombatCommonBuff", limit: 0);

    public void SetEffectAgent(EffectAgent agent) => Fill(m_commonEffectPool, agent);

    public void SetSkillEffectAgent(EffectAgent agent) => Fill(m_skillEffectPool, agent);

    public void SetBuffEffectAgent(EffectAgent agent) => Fill(m_buffEffectPool, agent);

    public void SpawnCommonEffect(Transform target, string effectName) => SpawnCommonEffect(target.Position, target.Euler, effectName);

    public void SpawnCommonEffect(Vector3 targetPos, Vector3 targetAngles, string effectName)
    {
        if (m_commonEffectPool.Spawn(effectName, out var copy, out var effect))
            Place(copy, effect, targetPos, targetAngles);
    }

    /// <summary>Shows a blow, and lets its damage follow after the time that the effect takes, whatever becomes of the attacker.</summary>
    public void SpawnSkillEffect(Transform target, string? effectName, List<QVDamageData> damageDataList, QVDamageBuffData? damageBuffData,
        QVAIController? aiController)
    {
        float delay = 0;
        if (m_skillEffectPool.Find(effectName) is { } effect)
        {
            delay = effect.damageDelay > 0 ? effect.damageDelay : UsualDamageDelay;
            Fire(effect, target, damageDataList);
        }
        if (aiController.IsAlive())
            StartRoutine(aiController.OnStartCalcuSkillDamage(delay, damageDataList, damageBuffData));
    }

    /// <summary>Stays with the unit, named like the effect.</summary>
    public void SpawnBuffEffect(Transform target, string? effectName)
    {
        if (!m_buffEffectPool.Spawn(effectName, out var copy, out var effect))
            return;
        copy.Name = effect.effectName!;
        copy.Transform.SetParent(target, keepWorld: false);
        copy.Transform.LocalPosition = effect.offset;
        copy.Transform.LocalEuler = new Vector3(0, target.Euler.Y, 0);
    }

    public void DespawnBuff(Transform? tran) => m_buffEffectPool.Despawn(tran.OrNull()?.Object);

    public void Despawn(Transform? tran) => m_commonEffectPool.Despawn(tran.OrNull()?.Object);

    void Fill(EffectPool pool, EffectAgent agent)
    {
        pool.Fill(this, agent, static effect => $"ComonCombat Effect:{effect.effectName}特效没有配置预设体。");
        pool.Group?.Transform.SetParent(Transform, keepWorld: false);
    }

    /// <summary>What appears at its target needs a copy for each; all else is one, which the last target gets.</summary>
    void Fire(EffectData effect, Transform attacker, List<QVDamageData> blows)
    {
        SceneObject? copy = null;
        foreach (var blow in blows)
        {
            if (effect.effectFireType == E_EffectFireType.Point)
                copy = null;
            copy ??= m_skillEffectPool.Spawn(effect);
            if (copy == null)
                continue;
            Place(copy, effect, attacker.Position, attacker.Euler);
            copy.GetOrAdd<QVEffectTrigger>().StartFire(effect.effectFireType, blow.beAttackGo, attacker,
                effect.radius, effect.speed, effect.delay, effect.repeatFrequncy);
        }
    }

    internal static void Place(SceneObject copy, EffectData effect, Vector3 position, Vector3 angles)
    {
        copy.Transform.Position = position + effect.offset;
        copy.Transform.LocalEuler = new Vector3(0, angles.Y, 0);
    }
}
