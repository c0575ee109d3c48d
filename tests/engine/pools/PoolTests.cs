namespace Tests.Pooling;

public class PoolTests : EngineTest
{
    public class Unit : Component
    {
        public string Skill = "";
        public int Spawns;

        [ByName]
        public void OnSpawned() => Spawns++;
    }

    readonly Pool pool = Pools.Create("Monster");
    readonly SceneObject template = new("wolf");

    public PoolTests()
    {
        new SceneObject("body", template.Transform).Add<Unit>().Skill = "bite";
        template.Transform.LocalScale = new Vector3(2);
    }

    [Fact]
    public void Copies_come_from_the_template_and_are_used_again()
    {
        pool.Add(new PoolTemplate("wolf", template));
        var first = pool.Spawn("wolf")!;
        var second = pool.Spawn(template)!;
        Assert.Equal("bite", first.Below<Unit>()!.Skill);
        Assert.True(pool.IsSpawned(first) && !pool.IsSpawned(template));
        first.Transform.SetParent(second.Transform);
        pool.Despawn(first);
        pool.Despawn(first);
        Assert.False(first.Active);
        Assert.Same(pool.Transform, first.Transform.Parent);
        Assert.Equal([second], pool.Spawned);
        Assert.Same(first, pool.Spawn("wolf"));
        Assert.NotSame(first, pool.Spawn("wolf"));
        Assert.True(first is { ActiveInScene: true, Transform.LocalScale: { X: 2 } });
        Assert.Equal(2, first.Below<Unit>()!.Spawns);
        Assert.Null(pool.Spawn("bear"));

        template.DestroyNow();
        pool.Despawn(first);
        first.DestroyNow();
        Assert.Null(pool.Spawn("wolf"));
    }

    [Fact]
    public void Limits_hold_and_unused_copies_go_after_a_while()
    {
        pool.Add(new PoolTemplate("few", template) { Limit = 2, CullDelay = 5, CulledAtOnce = 1 });
        pool.Add(new PoolTemplate("again", template) { Limit = 1, ReusesOldest = true });
        var copies = new[] { pool.Spawn("few")!, pool.Spawn("few")! };
        Assert.Null(pool.Spawn("few"));
        var old = pool.Spawn("again");
        Assert.Same(old, pool.Spawn("again"));
        foreach (var copy in copies)
            pool.Despawn(copy);
        App.RunFrames(30 * 4);
        Assert.All(copies, copy => Assert.True(copy.IsAlive()));
        App.RunFrames(45);
        Assert.Single(copies, copy => copy.IsAlive());
        App.RunFrames(30 * 5);
        Assert.DoesNotContain(copies, copy => copy.IsAlive());
    }

    [Fact]
    public void Pools_are_found_by_the_name_of_their_object()
    {
        Assert.Same(pool, Pools.Get("Monster"));
        var own = new SceneObject("PlayerPool").Add<Pool>();
        own.Add(new PoolTemplate("wolf", template) { Preload = 3, PreloadFrames = 3 });
        App.RunFrames(3);
        Assert.Equal(3, own.Transform.ChildCount);
        var copy = own.Spawn("wolf");
        var outlives = own.Spawn("wolf")!;
        outlives.Transform.SetParent(null);
        own.Object.DestroyNow();
        Assert.False(Pools.Has("Player") || copy.IsAlive());
        Assert.Null(own.Spawn("wolf") ?? own.Spawn(template));
        own.Despawn(outlives);
        Assert.False(outlives.IsAlive());
        Pools.DestroyAll();
        Assert.False(Pools.Exist);
    }
}
