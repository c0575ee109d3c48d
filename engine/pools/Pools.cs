namespace Engine;

/// <summary>All pools by name.</summary>
public static class Pools
{
    static readonly Dictionary<string, Pool> All = [];

    /// <summary>Whether there is any pool.</summary>
    public static bool Exist => All.Count > 0;

    public static bool Has(string name) => All.ContainsKey(name);

    public static Pool? Get(string name) => All.GetValueOrDefault(name);

    /// <summary>On an object of its own, named like the pool.</summary>
    public static Pool Create(string name) => new SceneObject(name + "Pool").Add<Pool>();

    /// <summary>With all copies that are still below them.</summary>
    public static void DestroyAll()
    {
        foreach (var pool in All.Values.ToArray())
            pool.Object.DestroyNow();
    }

    /// <summary>The newest pool of a name counts.</summary>
    internal static void Add(Pool pool) => All[pool.PoolName] = pool;

    internal static void Remove(Pool pool)
    {
        if (All.GetValueOrDefault(pool.PoolName) == pool)
            All.Remove(pool.PoolName);
    }

    internal static void Stop() => All.Clear();
}
