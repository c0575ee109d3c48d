namespace Tests.Scene;

public class LifeTests : EngineTest
{
    static readonly List<string> Story = [];

    [InContent]
    public class Teller : Component
    {
        public string Word = "?";
        public SceneObject? Friend;
        public List<SceneObject> Friends = [];
        public Action? Callback;

        protected override void OnCreated() => Story.Add($"{Word} created");
        protected override void OnEnabled() => Story.Add($"{Word} enabled");
        protected override void OnFirstFrame() => Story.Add($"{Word} first");
        protected override void OnFrame() => Story.Add($"{Word} frame");
        protected override void OnLateFrame() => Story.Add($"{Word} late");
        protected override void OnDisabled() => Story.Add($"{Word} disabled");
        protected override void OnDestroyed() => Story.Add($"{Word} destroyed");

        [ByName]
        public void Say(string? text) => Story.Add($"{Word} says {text}");

        public void Unmarked() => Story.Add("never");
    }

    public LifeTests() => Story.Clear();

    [Fact]
    public void Hooks_run_in_order_and_wait_for_the_first_activation()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var teller = new SceneObject("child", parent.Transform).Add<Teller>();
        teller.Word = "a";
        Assert.Empty(Story);
        parent.SetActive(true);
        Assert.Equal(["a created", "a enabled"], Story);
        Story.Clear();
        App.RunFrames(1);
        Assert.Equal(["a first", "a frame", "a late"], Story);
        Story.Clear();
        teller.Enabled = false;
        teller.Enabled = true;
        App.RunFrames(1);
        Assert.Equal(["a disabled", "a enabled", "a frame", "a late"], Story);
        Story.Clear();
        parent.DestroyLater();
        Assert.True(parent.IsAlive());
        App.RunFrames(1);
        Assert.Equal(["a frame", "a late", "a disabled", "a destroyed"], Story);
        Assert.False(teller.IsAlive());
        Assert.Equal("child", teller.Name);
        teller.Transform.Position = Vector3.One;
        Assert.Single(Errors);
    }

    class Leaver : Component
    {
        protected override void OnDisabled()
        {
            Story.Add($"{Name} leaves");
            if (Object.Components.Count > 1)
                DestroyNow();
            else
                Object.DestroyNow();
        }
    }

    [Fact]
    public void Nobody_is_passed_over_when_others_leave_while_they_are_switched_off()
    {
        var group = new SceneObject("group");
        for (int i = 1; i <= 3; i++)
            new SceneObject($"effect {i}", group.Transform).Add<Leaver>();
        group.Add<Leaver>();
        group.Add<Leaver>();
        group.Add<Teller>();
        Story.Clear();
        group.SetActive(false);
        Assert.Equal(["group leaves", "group leaves", "? disabled", "effect 1 leaves", "effect 2 leaves", "effect 3 leaves"], Story);
        Assert.Equal((0, 1), (group.Transform.ChildCount, group.Components.Count));
    }

    class Clinger : Component
    {
        protected override void OnDisabled() => Cling();
        protected override void OnDestroyed() => Cling();
        protected override void OnFrame() => Story.Add("haunts");

        void Cling()
        {
            Object.SetActive(true);
            Enabled = false;
            Enabled = true;
            Object.DestroyNow();
        }
    }

    [Fact]
    public void The_dying_cannot_be_switched_on_again()
    {
        var thing = new SceneObject("thing");
        thing.Add<Clinger>();
        thing.Add<Teller>();
        var part = new SceneObject("other").Add<Clinger>();
        Story.Clear();
        thing.DestroyNow();
        part.DestroyNow();
        App.RunFrames(2);
        Assert.Equal(["? disabled", "? destroyed"], Story);
        Assert.False(thing.IsAlive() || part.IsAlive());
    }

    class Closer : Component
    {
        protected override void OnDestroyed() => Story.Add($"finds {Object.Get<Teller>().IsAlive()} {Transform.Child(0).Object.IsAlive()}");
    }

    [Fact]
    public void What_ends_together_can_still_be_used_by_the_last_hooks()
    {
        var thing = new SceneObject("thing");
        thing.Add<Teller>();
        thing.Add<Closer>();
        _ = new SceneObject("child", thing.Transform);
        Story.Clear();
        thing.DestroyNow();
        thing.DestroyNow();
        Assert.Equal(["? disabled", "? destroyed", "finds True True"], Story);
        Assert.False(thing.Transform.IsAlive());
    }

    [Fact]
    public void A_copy_has_its_fields_before_its_hooks_and_leads_into_itself()
    {
        var outside = new SceneObject("outside");
        var template = SceneObject.NewTemplate("thing");
        var child = new SceneObject("child", template.Transform);
        var teller = template.Add<Teller>();
        (teller.Word, teller.Friend, teller.Friends, teller.Callback) = ("t", child, [child, outside], () => { });
        App.RunFrames(1);
        Assert.Empty(Story);

        var copy = template.Copy(new Vector3(1, 2, 3));
        Assert.Equal(["t created", "t enabled"], Story);
        var copied = copy.Get<Teller>()!;
        Assert.Equal("thing(Clone)", copy.Name);
        Assert.Same(copy.Transform.Child(0).Object, copied.Friend);
        Assert.Equal([copied.Friend!, outside], copied.Friends);
        Assert.NotSame(teller.Friends, copied.Friends);
        Assert.Null(copied.Callback);
        Assert.Equal(new Vector3(1, 2, 3), copy.Transform.Position);
        Assert.Same(copy, World.Find("thing(Clone)"));
        Assert.Null(World.Find("thing"));
    }

    class Keeper : Component
    {
        public Dictionary<string, List<SceneObject>> ByName = new(StringComparer.OrdinalIgnoreCase);
        public Queue<SceneObject> Waiting = [];
        public Stack<int> Numbers = [];
        public HashSet<string> Words { get; set; } = [];
        public SceneObject[] Places = [];
    }

    [Fact]
    public void A_copy_has_collections_of_its_own()
    {
        var thing = new SceneObject("thing");
        var keeper = thing.Add<Keeper>();
        keeper.ByName["All"] = [thing];
        keeper.Waiting.Enqueue(thing);
        keeper.Numbers = new([1, 2, 3]);
        keeper.Words.Add("a");
        keeper.Places = [thing];
        var copy = thing.Copy();
        var copied = copy.Get<Keeper>()!;
        Assert.Equal([copy, copy, copy], [.. copied.ByName["ALL"], .. copied.Waiting, .. copied.Places]);
        Assert.Equal([3, 2, 1], copied.Numbers);
        copied.ByName["All"].Clear();
        copied.ByName.Clear();
        copied.Words.Add("b");
        Assert.Equal([thing], keeper.ByName["All"]);
        Assert.Equal(["a"], keeper.Words);
    }

    [Fact]
    public void Tagged_objects_are_found_in_the_order_of_the_tree_without_waste()
    {
        var root = new SceneObject("root");
        for (int i = 0; i < 1500; i++)
            _ = new SceneObject("thing", root.Transform) { Tag = i % 500 == 0 ? "Enemy" : "Npc" };
        root.Transform.Child(500).Object.SetActive(false);
        new SceneObject("first") { Tag = "Enemy" }.KeepAcrossScenes();
        Assert.Equal(["first", "thing", "thing"], World.AllTagged("Enemy").Select(thing => thing.Name));
        long before = GC.GetAllocatedBytesForCurrentThread();
        World.AllTagged("Enemy");
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 500);
    }

    [Fact]
    public void Without_drawing_every_run_draws_the_same_random_numbers()
    {
        int first = Chance.NewSeed();
        App.Stop();
        App.Start(new EngineOptions { Form = RunForm.Headless });
        Assert.Equal(first, Chance.NewSeed());
    }

    [Fact]
    public void Other_threads_are_told_what_they_must_not_do()
    {
        var thing = new SceneObject("thing");
        foreach (var (call, name) in new (Action, string)[]
        {
            (() => _ = new SceneObject("late"), "Putting an object into a scene"),
            (() => thing.Add<SoundListener>(), "SceneObject.Add"),
            (thing.DestroyNow, "SceneObject.DestroyNow"),
        })
        {
            Exception? error = null;
            var other = new Thread(() => error = Record.Exception(call));
            other.Start();
            other.Join();
            Assert.StartsWith(name, Assert.IsType<InvalidOperationException>(error).Message);
        }
        Assert.True(thing.IsAlive());
        Assert.Empty(thing.Components);
    }

    [Fact]
    public void Only_marked_names_answer()
    {
        var thing = new SceneObject("thing");
        ContentTypes.Add(typeof(LifeTests).Assembly);
        thing.Add("Teller");
        Assert.Equal(1, thing.Send("Say", "hello"));
        Assert.Equal(0, thing.Send("Unmarked", required: true));
        Assert.Contains("? says hello", Story);
        Assert.DoesNotContain("never", Story);
        Assert.Single(Errors);
        Assert.Throws<ArgumentException>(() => thing.Add("LifeTests"));
    }

    [Fact]
    public void A_single_load_replaces_all_that_is_not_kept()
    {
        var asset = new SceneAsset { Name = "Yard" };
        asset.Templates.Add(SceneObject.NewTemplate("tree"));
        Scenes.Add(asset);
        var kept = new SceneObject("kept");
        kept.KeepAcrossScenes();
        var old = new SceneObject("old");

        var load = Scenes.LoadAsync("yard")!;
        load.AllowActivation = false;
        App.RunFrames(10);
        Assert.True(load.Progress == 0.9f && old.IsAlive());
        load.AllowActivation = true;
        Assert.True(App.RunUntil(() => load.IsDone, 3));
        Assert.False(old.IsAlive());
        Assert.True(kept.IsAlive());
        Assert.Equal(("Yard", "tree"), (Scenes.Active.Name, Scenes.Active.Roots.Single().Name));
        Assert.Null(Scenes.LoadAsync("nowhere"));
    }
}
