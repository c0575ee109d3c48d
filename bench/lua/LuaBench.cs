using System.Diagnostics;

namespace Bench.Lua;

/// <summary>
/// Nanoseconds for one call between host and scripts, and for the same call made by a program written in C, which no
/// binding can beat. Without a C compiler that column stays empty.
/// </summary>
sealed class LuaBench : IDisposable
{
    const string Text = "hello world, hello";

    readonly LuaHost host = new();
    readonly bool hasFloor;

    LuaBench()
    {
        LuaBindings.Register(host);
        hasFloor = OpenFloor();
    }

    public void Dispose() => host.Dispose();

    public static int Run(string[] arguments)
    {
        using var bench = new LuaBench();
        bench.MeasureScripts();
        bench.MeasureHost();
        return 0;
    }

    void MeasureScripts()
    {
        Console.WriteLine($"{"script to host",-40} {"ours",8} {"C",8} {"times",8}");
        Script("Add(int, int)", "local f = Sample.Add", "f(i, 1)", "local f = floor.add");
        Script("Length(text of 18)", $"local f, s = Sample.Length, '{Text}'", "f(s)", $"local f, s = floor.length, '{Text}'");
        Script("Echo(text of 18)", $"local f, s = Sample.Echo, '{Text}'", "f(s)", $"local f, s = floor.echo, '{Text}'");
        Script("table argument, 2 fields read", "local f, t = Sample.Sum, { a = 1, b = 2 }", "f(t)", "local f, t = floor.sum, { a = 1, b = 2 }");
        Script("object:Method(int)", "local o = Building()", "o:Damage(1)");
        Script("method with 3 forms", "local o = Building()", "o:Pick('a')");
        Script("property read", "local o = Building()", "x = o.Level");
        Script("property written", "local o = Building()", "o.Level = i");
        Script("vector property read", "local o = Building()", "x = o.Position");
        Script("vector property written", "local o, v = Building(), Vector3(1, 2, 3)", "o.Position = v");
        Script("known object returned", "local s = Sample", "x = s.Shared");
        Script("new object, its collection included", "", "x = Building()");
        Script("uint64 above 2^53 there and back", "local v = 18446744073709551614ULL", "x = Sample.Large(v)");
    }

    void MeasureHost()
    {
        using var add = Function("function(a, b) return a + b end");
        using var length = Function("function(s) return #s end");
        using var sum = Function("function(t) return t.a + t.b end");
        using var one = Function("function(o) return 1 end");
        using var table = (LuaTable)host.Run("Game = { Add = function(a, b) return a + b end } return { a = 1, b = 2 }")![0]!;
        var building = new Building();
        const string addFloor = "floor.callWithNumbers(function(a, b) return a + b end, n)";

        Console.WriteLine($"\n{"host to script",-40} {"ours",8} {"C",8} {"times",8}");
        Host("f(int, int)", i => add.Begin().With(i).With(1).Run<int>(), addFloor);
        Host("f(text)", _ => length.Begin().With(Text).Run<int>(), $"floor.callWithText(function(s) return #s end, n, '{Text}')");
        Host("f(held table)", _ => sum.Begin().With(table).Run<int>(), "floor.callWithTable(function(t) return t.a + t.b end, n, { a = 1, b = 2 })");
        Host("f(bound object)", _ => one.Begin().With(building).Run<int>());
        Host("f(int, int), boxed, all results", i => add.Call(i, 1), addFloor);
        Host("the same by dotted name", i => host.Call("Game.Add", i, 1), addFloor);
    }

    LuaFunction Function(string code) => (LuaFunction)host.Run("return " + code)![0]!;

    void Script(string name, string setUp, string call, string? floorSetUp = null) =>
        Print(name, MeasureScript(setUp, call), hasFloor && floorSetUp != null ? MeasureScript(floorSetUp, call) : null);

    double MeasureScript(string setUp, string call)
    {
        using var loop = Function($"(function() {setUp} return function(n) local x for i = 1, n do {call} end end end)()");
        return Best(count => loop.Begin().With(count).Run());
    }

    void Host(string name, Action<int> call, string? floorCall = null)
    {
        double ours = Best(count =>
        {
            for (int i = 0; i < count; i++)
                call(i);
        });
        double? floor = null;
        if (hasFloor && floorCall != null)
        {
            using var loop = Function($"function(n) {floorCall} end");
            floor = Best(count => loop.Begin().With(count).Run());
        }
        Print(name, ours, floor);
    }

    static void Print(string name, double ours, double? floor) =>
        Console.WriteLine($"{name,-40} {ours,8:F0} {floor,8:F0} {ours / floor,8:F1}");

    static double Best(Action<int> run)
    {
        const int calls = 200_000, runs = 15;
        for (int i = 0; i < 90; i++)
        {
            run(calls / 10);
            if (i % 30 == 29)
                Thread.Sleep(150); // .NET compiles a method that ran 30 times again in the background, and does so twice
        }
        double best = double.MaxValue; // what else runs on the machine only makes a run longer
        for (int i = 0; i < runs; i++)
        {
            long start = Stopwatch.GetTimestamp();
            run(calls);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalNanoseconds / calls);
        }
        return best;
    }

    bool OpenFloor()
    {
        string library = Path.Combine(Path.GetTempPath(), $"lua-floor-{Environment.ProcessId}.so");
        string source = Path.Combine(AppContext.BaseDirectory, "lua", "floor.c");
        try
        {
            Process.Start("cc", ["-O2", "-shared", "-fPIC", "-o", library, source]).WaitForExit();
            host.Modules.OpenNative("floor", library, "luaopen_floor", "gcc");
            return true;
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or DllNotFoundException)
        {
            return false;
        }
        finally
        {
            File.Delete(library);
        }
    }
}
