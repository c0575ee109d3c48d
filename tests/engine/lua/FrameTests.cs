namespace Tests.Lua;

/// <summary>Scripts that run with the frames: event tables, routines, and objects that die meanwhile.</summary>
public sealed class FrameTests : EngineTest
{
    const string Beats = """
        local function beat()
          local functions = {}
          return { Add = function(f) functions[#functions + 1] = f end, Call = function(_, ...) for _, f in ipairs(functions) do f(...) end end }
        end
        UpdateBeat, LateUpdateBeat = beat(), beat()
        Log = ''
        function Note(text) Log = Log .. text end
        """;

    readonly LuaHost host = new();
    readonly SceneObject holder;

    public FrameTests()
    {
        Engine.LuaBindings.Register(host);
        host.Run(Beats);
        holder = new SceneObject("Holder");
    }

    string Log => host.Global<string>("Log");

    public override void Dispose()
    {
        host.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Event_tables_are_called_each_frame_and_a_failure_ends_that_run_only()
    {
        holder.Add<LuaDriver>().Host = host;
        host.Run("""
            UpdateBeat.Add(function(delta, real) Note(string.format('%.2f/%.2f ', delta, real)) if Fails then Fails = nil error('no luck') end end)
            UpdateBeat.Add(function() Note('second ') end)
            LateUpdateBeat.Add(function() Note('late ') end)
            """);
        Clock.Scale = 0;
        App.RunFrames(1);
        Clock.Scale = 1;
        host.Run("Fails = true");
        App.RunFrames(2);
        Assert.Equal("0.00/0.03 second late 0.03/0.03 late 0.03/0.03 second late ", Log);
        Assert.Contains("no luck", Assert.Single(Errors));

        host.Run("UpdateBeat = nil");
        var other = holder.Add<LuaDriver>();
        other.Host = host;
        App.RunFrames(3);
        Assert.Contains("Lua table UpdateBeat not exists", Errors[1]);
        Assert.Equal(2, Errors.Count);
        Assert.False(other.IsAlive());
    }

    [Fact]
    public void Routines_wait_for_game_time_and_for_the_end_of_the_frame()
    {
        host.Run("""
            StartRoutine(function(name) Note(name) Wait(0.1) Note('b') WaitForFrameEnd() Note('c') NextFrame() Note('d') end, 'a')
            StartRoutine(function() NextFrame() error('lost') end)
            local stopped = StartRoutine(function() Wait(0.05) Note('never') end)
            StopRoutine(stopped)
            -- a coroutine of the script's own that waits inside of a routine
            StartRoutine(function() NextFrame() coroutine.wrap(function() Wait(0.2) Note('x') end)() NextFrame() Note('-') end)
            """);
        Assert.Equal("a", Log);
        App.RunFrames(2);
        Assert.Equal("a-", Log);
        App.RunFrames(1);
        Assert.Equal("a-bc", Log);
        App.RunFrames(10);
        Assert.Equal("a-bcdx", Log);
        Assert.Contains("lost", Assert.Single(Errors));
    }

    [Fact]
    public void Real_time_passes_while_the_game_stands_still()
    {
        host.Run("StartRoutine(function() WaitReal(0.1) Note('real') end) StartRoutine(function() Wait(0.1) Note('game') end)");
        Clock.Scale = 0;
        App.RunFrames(5);
        Assert.Equal("real", Log);
    }

    [Fact]
    public void A_routine_ends_with_its_component()
    {
        var first = holder.Add<LuaDriver>();
        first.Enabled = false;
        host.Routines.Owner = first;
        var second = new SceneObject("Other").Add<LuaDriver>();
        second.Enabled = false;
        host.Run("function Count(name) while true do Note(name) NextFrame() end end Weak = setmetatable({}, { __mode = 'k' })");
        host.Run("Weak[StartRoutine(Count, 'a')] = true");
        using (var start = host.FindFunction("StartRoutineOn")!)
        using (var count = host.FindFunction("Count")!)
            start.Begin().With(second).With(count).With("b").Run();

        App.RunFrames(1);
        second.DestroyNow();
        App.RunFrames(1);
        first.Object.DestroyNow();
        App.RunFrames(2);
        Assert.Equal("ababa", Log);

        for (int i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            host.ReleaseDropped();
            host.CollectGarbage();
        }
        Assert.Equal([true], host.Run("return next(Weak) == nil"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_destroyed_object_is_null_for_scripts()
    {
        host.Run("""
            Tree = SceneObject('tree')
            Tree.Transform.Position = Vector3(1, 2, 3)
            assert(not IsNull(Tree) and not IsNull(Tree.Transform) and not IsNull(5) and IsNull(nil))
            Tree:DestroyLater()
            assert(not IsNull(Tree))
            """);
        App.RunFrames(1);
        Assert.Equal([true, true, "tree"], host.Run("return IsNull(Tree), IsNull(Tree.Transform), Tree.Name"));
        host.Run("Panel = UIComponent and World.Find('Holder')");
        int slot = Enumerable.Range(0, host.Objects.SlotCount).Single(i => host.Objects.At(i) == holder);
        host.Objects.Release(slot);
        Assert.Equal([true], host.Run("return IsNull(Panel)"));
    }
}
