using System.Text;

namespace Tests.Lua;

public sealed class HostTests : EngineTest
{
    sealed class Files : Dictionary<string, string>, ILuaFileSource
    {
        public byte[]? ReadFile(string name) => TryGetValue(name, out string? text) ? Encoding.UTF8.GetBytes(text) : null;

        public string DescribeSearch(string name) => $"\n\tno file '{name}'";
    }

    readonly Files files = [];
    readonly LuaHost host;

    public HostTests() => host = new LuaHost(files);

    public override void Dispose()
    {
        host.Dispose();
        base.Dispose();
    }

    /// <summary>The compiler gives up on such functions, and once that ended the process.</summary>
    [Fact]
    public void Functions_that_end_in_a_built_in_one_can_be_called_again_and_again()
    {
        host.Run("function Draw() return math.random(1, 6) end function Write(value) return tostring(value) end");
        for (int i = 0; i < 20_000; i++)
        {
            Assert.InRange((double)host.Call("Draw")![0]!, 1, 6);
            Assert.Equal("7", host.Call("Write", 7)![0]);
        }
    }

    [Fact]
    public void A_hot_loop_is_compiled()
    {
        using var watch = host.LoadOwn("Compiled = 0 jit.attach(function(event) if event == 'stop' then Compiled = Compiled + 1 end end, 'trace')"u8, "=watch");
        watch.Call();
        host.Run("local a = 0 for i = 1, 1000000 do a = (a + i) % 7 end");
        Assert.Equal([true, true], host.Run("return (jit.status()), Compiled > 0"));
    }

    [Fact]
    public void Scripts_come_from_the_file_source_alone()
    {
        files["Main.lua"] = "Loaded = require('Logic.Game').name .. type(require('socket'))";
        files["Logic/Game"] = "return { name = 'game' }";
        files["socket"] = "return 'the game''s own'";
        files["Broken"] = "local = 1";
        host.Modules.OpenNativeModules();

        Assert.Contains("Broken", Assert.Throws<LuaException>(() => host.RunFile("Broken")).Message);
        files["socket"] = "return require('socket.core')";
        host.RunFile("Main.lua");
        Assert.Equal("gametable", host.Run("return Loaded")![0]);
        Assert.Equal("[1]true", host.Run("return require('cjson').encode({ 1 }) .. tostring(require('lpeg').match('a', 'a') == 2)")![0]);

        var missing = Assert.Throws<LuaException>(() => host.RunFile("Nope"));
        Assert.Equal("cannot open Nope: No such file or directory\n\tno file 'Nope'", missing.Message);
        Assert.Contains("no file 'Logic/Nope'", Assert.Throws<LuaException>(() => host.Run("require 'Logic.Nope'")).Message);
    }

    [Fact]
    public void Functions_are_found_by_dotted_name()
    {
        host.Run("""
            function Plain(...) return select('#', ...) end
            Game = { Logic = setmetatable({}, { __index = { Run = print } }), Data = 5, Two = function() return 1, nil end }
            Derived = setmetatable({}, { __index = Game })
            function Game.Logic.Start(a, b) return a .. b end
            """);
        Assert.Equal(["ab"], host.Call("Game.Logic.Start", "a", "b"));
        Assert.Equal([1.0, null], host.Call("Game.Two"));
        Assert.Equal([1.0], host.Call("Plain", [null]));
        Assert.Equal(["ab"], host.Call("Derived.Logic.Start", "a", "b")); // on the way metatables count

        var notes = new List<string>();
        EngineLog.Received += entry => notes.Add(entry.Text);
        string[] missing = ["Nope", "Game.Data", "Game.Data.Deeper", "Nope.At.All", "Game.Logic.Run", ""];
        foreach (string name in missing)
            Assert.Null(host.Call(name, 1));
        Assert.Equal(missing.Select(name => $"Lua function {name} not exists"), notes);

        host.Run("function Game.Two() end"); // a script loaded again
        Assert.Null(host.Call("Game.Two"));
        Assert.Equal(missing.Length, notes.Count);
    }

    [Fact]
    public void Tables_are_read_and_written_like_a_script_would()
    {
        using var row = (LuaTable)host.Run("return setmetatable({ 4, 5, 6, name = 'tea', n = 2.5, m = 3.5 }, { __index = { price = 7 } })")![0]!;
        Assert.Equal("tea", row["name"]);
        Assert.Equal([2, 4], [row.Get<int>("n"), row.Get<int>("m")]); // halves go to the even number
        Assert.Equal(7, row.Get<int>(host.KeepName("price")));
        Assert.Null(row["nothing"]);
        Assert.Equal([4.0, 5.0, 6.0], row.ToArray()!);
        Assert.Null(host.NewTable().ToArray());
        Assert.Equal(6, row.Pairs().Count);
        row["name"] = null;
        row.Set(4, "new");
        Assert.Equal([null, "new"], [row["name"], row[4]]);
    }

    [Fact]
    public void States_are_apart_and_keep_to_their_thread()
    {
        for (int i = 0; i < 50; i++)
        {
            using var other = new LuaHost();
            LuaBindings.Register(other);
            using var function = (LuaFunction)other.Run("Here = Unit() return function(v) return v end")![0]!;
            Assert.Null(host.Run("return Here")![0]);
            Assert.Throws<ArgumentException>(() => host.Call("print", function));
            Assert.Equal(i, function.Begin().With(i).Run<int>());
            other.Dispose();
            Assert.Throws<ObjectDisposedException>(() => function.Call());
            Assert.Equal(0, other.Objects.Count);
        }
        Exception? elsewhere = null;
        var thread = new Thread(() => elsewhere = Record.Exception(() => host.Run("return 1")));
        thread.Start();
        thread.Join();
        Assert.IsType<InvalidOperationException>(elsewhere);
    }
}
