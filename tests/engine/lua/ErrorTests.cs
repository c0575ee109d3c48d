namespace Tests.Lua;

public sealed class ErrorTests : IDisposable
{
    readonly LuaHost host = new();

    public ErrorTests() => LuaBindings.Register(host);

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_hundred_thousand_failures_are_caught_and_leave_nothing_behind()
    {
        const int rounds = 50_000; // each fails in the host, and in a script that the host called
        using var run = (LuaFunction)host.Run("""
            local building = Game.Building('x')
            local function inner(v) if v % 2 == 0 then error('even') end return v end
            local function round(i)
              local ok, text = pcall(building.Fail, building)
              assert(not ok and text:find('no such building', 1, true))
              ok, text = pcall(Tools.Apply, inner, i * 2)
              assert(not ok and text:find('even', 1, true))
              return Tools.Apply(inner, i * 2 + 1)
            end
            return function(rounds)
              local sum = 0
              for i = 1, rounds do
                if i % 2 == 0 then
                  sum = sum + round(i)
                else
                  local routine = coroutine.wrap(function(value) value = value + round(i) coroutine.yield(value) error('end') end)
                  sum = routine(sum)
                  assert(not pcall(routine))
                end
              end
              return sum
            end
            """)![0]!;
        run.Begin().With(rounds).Run<double>(); // queues and tables have grown to their size
        var (scripts, objects, managed) = Measure();
        Assert.Equal((double)rounds * (rounds + 2), run.Begin().With(rounds).Run<double>());
        var after = Measure();
        const int noise = 1_000_000; // of the runner around it; less than 20 bytes a round
        Assert.InRange(after.Scripts, 0, scripts + noise);
        Assert.InRange(after.Managed, 0, managed + noise);
        Assert.InRange(after.Objects, 0, objects + 100);

        for (int i = 0; i < 1000; i++)
            Assert.Throws<LuaException>(() => host.Run("error('from a script')"));
        Assert.Equal(1.0, host.Run("return 1")![0]);
    }

    (long Scripts, int Objects, long Managed) Measure()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        host.ReleaseDropped();
        host.CollectGarbage();
        host.CollectGarbage();
        return (host.MemoryUsed, host.Objects.Count, GC.GetTotalMemory(forceFullCollection: true));
    }

    [Fact]
    public void An_error_keeps_its_cause_and_its_trace()
    {
        var error = Assert.Throws<LuaException>(() => host.Run("local function f() Game.Building():Fail() end f()", "=script"));
        Assert.Equal("script:1: InvalidOperationException: no such building", error.Message);
        Assert.IsType<InvalidOperationException>(error.InnerException);
        Assert.Contains("in function 'f'", error.Traceback);

        error = Assert.Throws<LuaException>(() => host.Run("pcall(Game.Building.Fail, Game.Building()) error('another')", "=script"));
        Assert.Equal("script:1: another", error.Message);
        Assert.Null(error.InnerException);

        error = Assert.Throws<LuaException>(() => host.Run("error({})"));
        Assert.Contains("table", error.Message);
    }

    [Theory]
    [InlineData("local function f(v) return Tools.Apply(f, v) end f(1)", "stack overflow")]
    [InlineData("local function f() return 1 + f() end f()", "stack overflow")]
    [InlineData("coroutine.wrap(function() Tools.Apply(coroutine.yield, 1) end)()", "attempt to yield across C-call boundary")]
    [InlineData("Tools.Close()", "cannot be closed")]
    [InlineData("setmetatable(_G, { __index = function(_, name) error('strict ' .. name) end }) return Missing", "strict Missing")]
    public void What_would_end_the_process_is_an_error(string script, string expected)
    {
        Assert.Contains(expected, Assert.Throws<LuaException>(() => host.Run(script)).Message);
        Assert.Equal(5.0, host.Run("return Tools.Add(2, 3)")![0]);
    }

    [Theory]
    [InlineData("return (('a'):gsub('a', f))")]
    [InlineData("table.sort({ 1, 2 }, f)")]
    [InlineData("return require('lpeg').match(require('lpeg').Cmt('a', f), 'a')")]
    public void Endless_calls_through_native_functions_are_an_error(string body)
    {
        string message = "";
        var thread = new Thread(() =>
        {
            using var other = new LuaHost();
            other.Modules.OpenNativeModules();
            message = Record.Exception(() => other.Run($"local function f() {body} end f()"))?.Message ?? "";
        }, 120 << 20);
        thread.Start();
        thread.Join();
        Assert.Contains("stack overflow", message);
    }
}
