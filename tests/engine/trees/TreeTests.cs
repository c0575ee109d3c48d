namespace Tests.Trees;

/// <summary>Says what happens to it, and ends after some frames.</summary>
[InContent]
public sealed class TreeStep : ActionTask<Transform>
{
    internal static readonly List<string> Said = [];

    public Param<string> name = new();
    public Param<int> frames = new(1);
    public Param<object> written = new();
    public bool fails;
    int left;

    /// <summary>What tests do inside a step.</summary>
    internal static Action<TreeOwner>? Meanwhile;

    protected override void OnStart()
    {
        Said.Add($"+{name.Value}");
        left = frames.Value;
        written.Value = Said.Count;
    }

    protected override void OnTick()
    {
        if (--left > 0)
            return;
        End(!fails);
        Meanwhile?.Invoke(Owner);
    }

    protected override void OnStop() => Said.Add($"-{name.Value}");
}

[InContent]
public sealed class IsAt : ConditionTask<Transform>
{
    public Param<Vector3> place = new();

    protected override bool OnCheck() => Agent.Position == place.Value;
}

public class TreeTests : EngineTest
{
    public TreeTests()
    {
        ContentTypes.Add(typeof(TreeTests).Assembly);
        TreeStep.Meanwhile = null;
        TreeStep.Said.Clear();
    }

    static string Said => string.Join(' ', TreeStep.Said);

    [Theory]
    [InlineData("TreeStep name=a frames=2\nTreeStep name=b", 2, "+a -a +b -b")]
    [InlineData("TreeStep name=a fails=yes\nTreeStep name=b", 1, "+a -a")]
    [InlineData("selector\n  TreeStep name=a fails=yes\n  TreeStep name=b\n  TreeStep name=c", 1, "+a -a +b -b")]
    [InlineData("selector\n  invert\n    TreeStep name=a\n  TreeStep name=b", 1, "+a -a +b -b")]
    [InlineData("repeat times=2\n  TreeStep name=a\nTreeStep name=b", 2, "+a -a +a -a +b -b")]
    [InlineData("repeat\n  TreeStep name=a\n  IsAt place=1,0,0\nTreeStep name=b", 1, "+a -a")]
    public void Lines_run_in_their_order_and_then_the_tree_stays_stopped(string text, int frames, string said)
    {
        var owner = TreeFile.Read(text).Start();
        App.RunFrames(frames - 1);
        Assert.True(owner.IsRunning);
        App.RunFrames(3);
        Assert.Equal(said, Said);
        Assert.False(owner.IsRunning);
    }

    [Fact]
    public void Each_owner_runs_a_copy_of_its_own()
    {
        var asset = TreeFile.Read("TreeStep name=$word frames=9");
        var first = new SceneObject("first").Add<TreeOwner>();
        var second = new SceneObject("second").Add<TreeOwner>();
        Assert.False(first.TryGetCacheBehaviour("ai_Test", out var none) || none != null);
        first.Tree = asset;
        first.CacheCurBehaviour();
        Assert.True(first.TryGetCacheBehaviour("ai_Test", out var copy) && copy == first.Tree && copy != asset);
        first.Tree.LocalBoard.Set("word", "one");
        // values set before the start reach the copy, and nobody else
        second.Tree = asset;
        second.Tree.LocalBoard.Set("word", "two");
        first.StartTree();
        second.StartTree();
        Assert.NotSame(first.Tree, second.Tree);
        Assert.False(asset.LocalBoard.Has("word"));
        App.RunFrames(1);
        Assert.Equal("+one +two", Said);
        first.Object.DestroyNow();
        Assert.True(copy.IsDestroyed && !asset.IsDestroyed);
        Assert.Equal("+one +two -one", Said);
        // a tree that is loaded again finds the copy of before
        second.Tree = asset;
        second.StartTree();
        Assert.Equal("+one +two -one -two", Said);
        App.RunFrames(2);
        Assert.True(second.IsRunning);
    }

    [Fact]
    public void A_step_may_stop_or_replace_its_own_tree()
    {
        var next = TreeFile.Read("TreeStep name=next frames=5", "ai_Next");
        var owner = TreeFile.Read("repeat\n  TreeStep name=a\n  TreeStep name=never").Start();
        TreeStep.Meanwhile = own =>
        {
            own.Tree = next;
            own.StartAndTick();
        };
        App.RunFrames(1);
        Assert.Equal("+a -a", Said);
        App.RunFrames(1);
        Assert.Equal("+a -a +next", Said);
        TreeStep.Meanwhile = own => own.StopTree();
        App.RunFrames(9);
        Assert.False(owner.IsRunning);
        // the same tree again begins at its first line
        owner.Tree = TreeFile.Read("TreeStep name=b\nTreeStep name=c frames=3", "ai_Other");
        owner.StartTree();
        App.RunFrames(1);
        TreeStep.Meanwhile = null;
        owner.StartTree();
        App.RunFrames(1);
        Assert.EndsWith("+b -b +b -b +c", Said);
    }

    [Fact]
    public void Variables_stay_bound_when_the_board_is_cleared_or_exchanged()
    {
        var owner = TreeFile.Read("repeat\n  IsAt place=$goal\n  TreeStep name=$global.word written=$count").Start();
        var board = owner.Tree!.LocalBoard;
        Engine.Trees.Global.Set("word", "x");
        App.RunFrames(1);
        Assert.True(board.TryGet("count", out int count) && count == 1);
        board.Clear();
        board.Set("goal", Vector3.One);
        owner.StartTree();
        App.RunFrames(1);
        Assert.Equal("+x -x", Said);
        board.Set("goal", Vector3.Zero);
        owner.Board = new Blackboard();
        owner.Board.Set("goal", Vector3.One);
        owner.StartTree();
        App.RunFrames(1);
        Assert.Equal("+x -x", Said);
        owner.Board = null;
        owner.StartTree();
        App.RunFrames(1);
        Assert.Equal("+x -x +x -x", Said);
    }

    [Fact]
    public void Nothing_moves_while_its_unit_or_all_trees_are_held()
    {
        var unit = new SceneObject("unit");
        var owner = TreeFile.Read("TreeStep name=a frames=2").Start(unit);
        unit.SetActive(false);
        App.RunFrames(5);
        unit.SetActive(true);
        Engine.Trees.StopAll();
        App.RunFrames(5);
        Assert.Equal("", Said);
        Engine.Trees.StartAll();
        App.RunFrames(2);
        Assert.Equal("+a -a", Said);
        Assert.False(owner.IsRunning);
    }

    [Fact]
    public void A_task_that_fails_stops_its_tree_only()
    {
        TreeStep.Meanwhile = own => _ = own.Name == "bad" ? throw new InvalidOperationException("broken") : 0;
        var tree = TreeFile.Read("repeat\n  TreeStep name=a");
        var bad = tree.Start(new SceneObject("bad"));
        var good = tree.Start(new SceneObject("good"));
        App.RunFrames(3);
        Assert.False(bad.IsRunning);
        Assert.True(good.IsRunning);
        Assert.Single(Errors);
    }

    [Fact]
    public void An_animated_step_sets_its_parameter_back_however_it_ends()
    {
        var unit = new SceneObject("unit");
        var owner = TreeFile.Read("animate bWalk\n  TreeStep frames=3").Start(unit);
        App.RunFrames(1);
        // the model comes while its unit walks already
        var animator = new SceneObject("Model", unit.Transform).Add<Animator>();
        animator.Controller = AnimController.Read("bool bWalk\nmachine Base\n  state idle", "c", []);
        App.RunFrames(1);
        Assert.True(animator.GetBool("bWalk"));
        owner.StopTree();
        Assert.False(animator.GetBool("bWalk"));
        owner.StartTree();
        App.RunFrames(2);
        Assert.True(animator.GetBool("bWalk"));
        App.RunFrames(1);
        Assert.False(owner.IsRunning || animator.GetBool("bWalk"));
    }

    [Fact]
    public void Mistakes_are_told_with_their_line_and_refuse_the_tree() => Assert.Equal(
    [
        "1: there is no task \"QVWiat\"",
        "2: TreeStep has no setting \"nmae\"",
        "3: nothing stands below \"repeat\"",
        "4: \"x\" is no whole number",
        "6: $goal is a Vector3 here and a String in line 5",
    ], TreeFile.MistakesOf("QVWiat\nTreeStep nmae=a\nrepeat\nTreeStep frames=x\nTreeStep name=$goal\nIsAt place=$goal"));

    [Fact]
    public void Running_trees_allocate_nothing()
    {
        var tree = TreeFile.Read("repeat\n  selector\n    IsAt place=$goal\n    TreeStep frames=1000000 written=$count");
        for (int i = 0; i < 50; i++)
        {
            var owner = tree.Start(new SceneObject("unit"));
            owner.Tree!.LocalBoard.Set("goal", Vector3.One);
        }
        App.RunFrames(5);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
            Engine.Trees.Run();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
