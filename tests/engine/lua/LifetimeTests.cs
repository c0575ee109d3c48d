using System.Runtime.CompilerServices;

namespace Tests.Lua;

public sealed class LifetimeTests : IDisposable
{
    readonly LuaHost host = new();

    public LifetimeTests() => LuaBindings.Register(host);

    public void Dispose() => host.Dispose();

    [Fact]
    public void An_object_is_the_same_value_however_often_it_crosses()
    {
        Assert.Equal([true, 1.0], host.Run("local t = { [Tools.Shared] = 1 } return Tools.Shared == Tools.Same(Tools.Shared), t[Tools.Shared]"));
        Assert.Same(Tools.Shared, host.Run("return Tools.Shared")![0]);

        // Pushed while Lua collects: an object may get a new handle before the finalizer of the old one has run.
        var random = new Random(1);
        var units = Enumerable.Range(0, 300).Select(level => new Unit { Level = level }).ToArray();
        using var keep = (LuaFunction)host.Run("""
            local kept = {}
            return function(unit)
              local place = unit.Level % 97
              assert(not kept[place] or kept[place].Level % 97 == place)
              kept[place] = unit
              for i = 1, 3 do Junk = { i, unit.Name } end
              return unit.Level
            end
            """)![0]!;
        for (int i = 0; i < 200_000; i++)
        {
            var unit = units[random.Next(units.Length)];
            Assert.Equal(unit.Level, keep.Begin().With(unit).Run<int>());
        }
        Assert.InRange(host.Objects.Count, 97, 100_000);

        keep.Dispose();
        Collect();
        Assert.InRange(host.Objects.Count, 0, 1);
    }

    [Fact]
    public void Scripts_call_the_host_while_it_collects_its_own_garbage()
    {
        bool isOver = false;
        var collector = new Thread(() =>
        {
            while (!Volatile.Read(ref isOver))
            {
                GC.Collect(0);
                Thread.Sleep(1); // without a pause nobody else would get on
            }
        });
        collector.Start();
        host.Run("for i = 1, 1000000 do Unit() end"); // each is finalized as well
        Volatile.Write(ref isOver, true);
        collector.Join();
        Collect();
        Assert.Equal(0, host.Objects.Count);
    }

    [Fact]
    public void A_released_object_is_gone_for_scripts()
    {
        host.Run("Held = Unit()");
        int slot = Enumerable.Range(0, host.Objects.SlotCount).Single(i => host.Objects.At(i) is Unit);
        host.Objects.Release(slot);
        Assert.Contains("this Unit was removed", Assert.Throws<LuaException>(() => host.Run("return Held.Level")).Message);
        host.Run("Other = Unit()");
        Assert.Throws<LuaException>(() => host.Run("return Held.Level"));
    }

    [Fact]
    public void References_go_back_when_the_host_lets_go()
    {
        host.Run("Weak = setmetatable({}, { __mode = 'k' }) local f = function() end Weak[f] = true Tools.Keep(f)");
        Collect();
        Assert.Equal([false], host.Run("return next(Weak) == nil"));

        DropKept();
        Collect();
        Collect();
        Assert.Equal([true], host.Run("return next(Weak) == nil"));

        host.Run("do local f = function() end Weak[f] = true Tools.Keep(f) end");
        Tools.Kept!.Dispose();
        host.CollectGarbage();
        Assert.Equal([true], host.Run("return next(Weak) == nil"));
        Assert.Throws<ObjectDisposedException>(() => Tools.Kept.Call());
    }

    [Fact]
    public void A_handler_outlives_the_call_and_can_be_taken_off_again()
    {
        host.Run("Sum = 0 Handler = function(v) Sum = Sum + v end Tools.add_Changed(Handler)");
        Collect();
        Tools.Raise(2);
        host.Run("Tools.remove_Changed(Handler)");
        Tools.Raise(40);
        Assert.Equal([2.0], host.Run("return Sum"));
    }

    void Collect()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        host.ReleaseDropped();
        host.CollectGarbage();
        host.CollectGarbage();
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static void DropKept() => Tools.Kept = null;
}
