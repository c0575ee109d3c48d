/*
 * Reuses scene objects in place of copying and destroying them each time. A copy moves from its
 * template's Parked list to Spawned in Spawn and back in Despawn; Spawn makes a new one only when
 * Parked is empty. Add may start MakeAhead, which fills Parked ahead of need, and Despawn may
 * start Cull, which thins it out. Pools knows the pool from OnCreated until OnDestroyed.
 */
using System.Collections;

namespace Engine;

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
        // From here on TakeBack cannot find its copies in use, so Despawn ignores them and
        // IsSpawned denies them.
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
        // TakeBack runs first, so a copy that died in use still leaves Spawned, though it is not
        // parked.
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
        // "EnemyPool" registers as "Enemy". The case must match, and renaming the object later
        // does not change PoolName.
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
        // Dead copies must go first: they would count towards Limit, and Despawn would not park a
        // dead one for reuse.
        template.Spawned.RemoveAll(static copy => !copy.IsAlive());
        template.Parked.RemoveAll(static copy => !copy.IsAlive());
        if (template.Limit > 0 && template.Spawned.Count >= template.Limit)
        {
            if (!template.ReusesOldest)
                return null;
            // Copies are appended, so index 0 has been in use longest. Despawn puts it at the end
            // of Parked, where it is picked up below.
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
        // The last user may have changed the scale. Place and rotation are not reset here.
        if (template.Template.IsAlive())
            copy.Transform.LocalScale = template.Template.Transform.LocalScale;
        copy.SetActive(true);
        // Walked into an array first, so that receivers of the notice may change the hierarchy
        // meanwhile.
        foreach (var part in copy.Transform.Walk(inactive: true).ToArray())
            part.Object.Send(SpawnNotice);
        return copy;
    }

    IEnumerator MakeAhead(PoolTemplate template)
    {
        // Rounded up: a Preload of 10 over 4 frames gives 13 / 4 = 3 at once, so 3, 3, 3 and 1. At
        // least one frame prevents division by zero.
        int frames = Math.Max(template.PreloadFrames, 1), atOnce = (template.Preload + frames - 1) / frames;
        // Copies in use count too, so spawning meanwhile leaves fewer to make.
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
        // With 9 parked, Keep 2 and CulledAtOnce 5, the first delay ends 5 copies and the second
        // 2. The count is read again after each wait, as Spawn may have taken some.
        while (template.Parked.Count > template.Keep)
        {
            yield return new WaitSeconds(template.CullDelay);
            for (int i = 0; i < template.CulledAtOnce && template.Parked.Count > template.Keep; i++)
            {
                // The copy parked longest goes, while Spawn takes from the other end.
                template.Parked[0].DestroyNow();
                template.Parked.RemoveAt(0);
            }
        }
        template.IsCulling = false;
    }
}
