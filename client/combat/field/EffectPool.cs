using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>The effects of one kind: their copies are handed out by name and come back when their time is over.</summary>
/// <param name="limit">Only so many copies of each effect are seen at one time; 0 for any number.</param>
sealed class EffectPool(string name, int limit)
{
    const float KeptFor = 5;

    readonly List<EffectData> effects = [];
    readonly Dictionary<SceneObject, Routine> returns = [];
    Component owner = null!;
    Pool? pool;

    /// <summary>Holds the copies, once there are effects.</summary>
    public SceneObject? Group => pool.OrNull()?.Object;

    /// <param name="user">Waits for the ends of the effects: they stay when it goes.</param>
    /// <param name="complaint">What to say of an effect without a template.</param>
    public void Fill(Component user, EffectAgent agent, Func<EffectData, string> complaint)
    {
        owner = user;
        effects.Clear();
        effects.AddRange(agent.effectDataList);
        if (!pool.IsAlive())
            pool = Pools.Create(name);
        foreach (var effect in effects)
        {
            if (!effect.effectPrefab.IsAlive())
                EngineLog.Error(complaint(effect));
            else if (limit > 0 && effect.effectName != null && !pool.Has(effect.effectName))
                pool.Add(new PoolTemplate(effect.effectName, effect.effectPrefab) { Limit = limit, CullDelay = KeptFor, CulledAtOnce = 1 });
        }
    }

    /// <summary>The first one of a name that can be shown.</summary>
    public EffectData? Find(string? effectName)
    {
        foreach (var effect in effects)
        {
            if (IsCalled(effect, effectName))
                return effect;
        }
        return null;
    }

    public bool Spawn(string? effectName, [NotNullWhen(true)] out SceneObject? copy, [NotNullWhen(true)] out EffectData? effect)
    {
        foreach (var one in effects)
        {
            if (!IsCalled(one, effectName) || Spawn(one) is not { } spawned)
                continue;
            (copy, effect) = (spawned, one);
            return true;
        }
        (copy, effect) = (null, null);
        return false;
    }

    /// <summary>Nothing when all copies are in use.</summary>
    public SceneObject? Spawn(EffectData effect)
    {
        if (pool.OrNull()?.Spawn(effect.effectPrefab!) is not { } copy)
            return null;
        if (effect.deadTime > 0)
            returns[copy] = owner.StartRoutine(ReturnLater(copy, effect.deadTime))!;
        return copy;
    }

    public void Despawn(SceneObject? copy)
    {
        if (copy == null)
            return;
        // or it would take the copy from whoever has it then
        if (returns.Remove(copy, out var waiting))
            owner.StopRoutine(waiting);
        pool.OrNull()?.Despawn(copy);
    }

    static bool IsCalled(EffectData effect, string? name) =>
        !string.IsNullOrEmpty(name) && effect.effectName == name && effect.effectPrefab.IsAlive();

    IEnumerator ReturnLater(SceneObject copy, float after)
    {
        yield return new WaitSeconds(after);
        Despawn(copy);
    }
}
