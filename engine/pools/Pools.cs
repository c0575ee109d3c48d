using System.Collections;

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

/// <summary>
/// Hands out copies of templates and takes them back for use again. Registers itself under the name of its object without
/// the ending "Pool".
/// </summary>
[InContent]
public sealed class Pool : Component
{
    const string Ending = "Pool", SpawnNotice = "OnSpawned";

    readonly List<PoolTemplate> templates = [];

    /// <summary>In order of adding.</summary>
    public IReadOnlyList<PoolTemplate> Templates => templates;

    /// <summary>All copies in use.</summary>
    public IEnumerable<SceneObject> Spawned => templates.SelectMany(template => template.Spawned).Where(copy => copy.IsAlive());

    public string PoolName { get; private set; } = "";

    public void Add(PoolTemplate template)
    {
        if (IsDestroyed)
            return;
        templates.Add(template);
        if (template.Preload > 0)
            StartRoutine(MakeAhead(template));
    }

    public bool Has(string name) => Find(name) != null;

    public bool Has(SceneObject template) => Find(template) != null;

    /// <summary>Its copies in use stay as they are, those that are not are destroyed.</summary>
    public void Remove(string name)
    {
        if (Find(name) is not { } template)
            return;
        templates.Remove(template);
        template.Parked.ForEach(copy => copy.DestroyNow());
    }

    /// <summary>An active copy below the pool; nothing when the limit is reached or the template or the pool itself has gone.</summary>
    public SceneObject? Spawn(string name) => Find(name) is { } template ? Spawn(template) : null;

    /// <summary>An unknown template is added, without limits.</summary>
    public SceneObject? Spawn(SceneObject template)
    {
        if (Find(template) is not { } known)
            Add(known = new PoolTemplate(template.Name, template));
        return Spawn(known);
    }

    public bool IsSpawned(SceneObject copy) => copy.IsAlive() && templates.Exists(template => template.Spawned.Contains(copy));

    /// <summary>
    /// Takes a copy back. Whatever did not come from here, or has come back already, stays as it is. A copy that has outlived
    /// the pool ends.
    /// </summary>
    public void Despawn(SceneObject copy)
    {
        if (TakeBack(copy) is not { } template || !copy.IsAlive())
            return;
        if (IsDestroyed)
        {
            copy.DestroyNow();
            return;
        }
        copy.SetActive(false);
        copy.Transform.SetParent(Transform, keepWorld: false);
        template.Parked.Add(copy);
        if (template.CullDelay > 0 && !template.IsCulling)
            StartRoutine(Cull(template));
    }

    protected override void OnCreated()
    {
        PoolName = Object.Name.EndsWith(Ending, StringComparison.Ordinal) ? Object.Name[..^Ending.Length] : Object.Name;
        Pools.Add(this);
    }

    protected override void OnDestroyed() => Pools.Remove(this);

    PoolTemplate? Find(string name)
    {
        foreach (var template in templates)
        {
            if (template.Name == name)
                return template;
        }
        return null;
    }

    PoolTemplate? Find(SceneObject thing)
    {
        foreach (var template in templates)
        {
            if (template.Template == thing)
                return template;
        }
        return null;
    }

    PoolTemplate? TakeBack(SceneObject copy)
    {
        foreach (var template in templates)
        {
            if (template.Spawned.Remove(copy))
                return template;
        }
        return null;
    }

    SceneObject? Spawn(PoolTemplate template)
    {
        if (IsDestroyed)
            return null;
        template.Spawned.RemoveAll(static copy => !copy.IsAlive());
        template.Parked.RemoveAll(static copy => !copy.IsAlive());
        if (template.Limit > 0 && template.Spawned.Count >= template.Limit)
        {
            if (!template.ReusesOldest)
                return null;
            Despawn(template.Spawned[0]);
        }
        if (template.Parked.Count == 0 && !template.Template.IsAlive())
            return null;
        SceneObject copy;
        if (template.Parked.Count > 0)
        {
            copy = template.Parked[^1];
            template.Parked.RemoveAt(template.Parked.Count - 1);
        }
        else
        {
            copy = template.Template.Copy(parent: Transform);
        }
        template.Spawned.Add(copy);
        if (template.Template.IsAlive())
            copy.Transform.LocalScale = template.Template.Transform.LocalScale;
        copy.SetActive(true);
        foreach (var part in copy.Transform.Walk(inactive: true).ToArray())
            part.Object.Send(SpawnNotice);
        return copy;
    }

    IEnumerator MakeAhead(PoolTemplate template)
    {
        int frames = Math.Max(template.PreloadFrames, 1), atOnce = (template.Preload + frames - 1) / frames;
        while (template.Parked.Count + template.Spawned.Count < template.Preload && template.Template.IsAlive())
        {
            for (int i = 0; i < atOnce && template.Parked.Count + template.Spawned.Count < template.Preload; i++)
            {
                var copy = template.Template.Copy(parent: Transform);
                copy.SetActive(false);
                template.Parked.Add(copy);
            }
            yield return null;
        }
    }

    static IEnumerator Cull(PoolTemplate template)
    {
        template.IsCulling = true;
        while (template.Parked.Count > template.Keep)
        {
            yield return new WaitSeconds(template.CullDelay);
            for (int i = 0; i < template.CulledAtOnce && template.Parked.Count > template.Keep; i++)
            {
                template.Parked[0].DestroyNow();
                template.Parked.RemoveAt(0);
            }
        }
        template.IsCulling = false;
    }
}

/// <summary>What a pool makes copies of, and how many.</summary>
public sealed class PoolTemplate(string name, SceneObject template)
{
    internal readonly List<SceneObject> Parked = [], Spawned = [];

    public string Name { get; } = name;

    /// <summary>An asset, or a living object that may itself be in use: it is never handed out.</summary>
    public SceneObject Template { get; } = template;

    /// <summary>Copies made ahead, spread over so many frames.</summary>
    public int Preload { get; init; }

    public int PreloadFrames { get; init; }

    /// <summary>The most copies that are in use at one time; 0 for any number.</summary>
    public int Limit { get; init; }

    /// <summary>At the limit, the copy in use for longest is taken back and handed out again.</summary>
    public bool ReusesOldest { get; init; }

    /// <summary>Seconds after which unused copies are destroyed; 0 for never.</summary>
    public float CullDelay { get; init; }

    /// <summary>How many unused copies stay, and how many go at a time.</summary>
    public int Keep { get; init; }

    public int CulledAtOnce { get; init; } = 5;

    internal bool IsCulling { get; set; }
}
