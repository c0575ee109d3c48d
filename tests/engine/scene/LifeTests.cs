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
