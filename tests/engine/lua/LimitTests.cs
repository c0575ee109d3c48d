namespace Tests.Lua;

/// <summary>Scripts are downloaded. Each of these would reach the program, its memory or the machine.</summary>
public sealed class LimitTests : IDisposable
{
    readonly LuaHost host = new();

    public LimitTests()
    {
        host.Modules.OpenNativeModules();
        LuaBindings.Register(host);
    }

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData("io.open('/etc/passwd')", "global 'io'")]
    [InlineData("os.execute('true')", "field 'execute'")]
    [InlineData("os.getenv('HOME')", "field 'getenv'")]
    [InlineData("os.exit()", "field 'exit'")]
    [InlineData("loadfile('/etc/passwd')", "global 'loadfile'")]
    [InlineData("dofile('/etc/passwd')", "global 'dofile'")]
    [InlineData("require('ffi')", "module 'ffi' not found")]
    [InlineData("require('string.buffer').new():ref()", "module 'string.buffer' not found")]
    [InlineData("require('jit.util').funck(print, 1)", "module 'jit.util' not found")]
    [InlineData("package.loaded.io.open('x')", "field 'io'")]
    [InlineData("package.preload.ffi()", "field 'ffi'")]
    [InlineData("package.loadlib('libc.so.6', 'system')", "field 'loadlib'")]
    [InlineData("package.searchpath('passwd', '/etc/?')", "field 'searchpath'")]
    [InlineData("debug.getregistry()", "field 'getregistry'")]
    [InlineData("debug.getupvalue(load, 1)", "field 'getupvalue'")]
    [InlineData("debug.setmetatable(Game.Building(), {})", "field 'setmetatable'")]
    [InlineData("debug.sethook(print, 'c')", "field 'sethook'")]
    [InlineData("getfenv(StartRoutine).ffi.new('int')", "global 'getfenv'")]
    [InlineData("setfenv(StartRoutine, {})", "global 'setfenv'")]
    [InlineData("jit.attach(print, 'bc')", "field 'attach'")]
    [InlineData("newproxy(true)", "global 'newproxy'")]
    [InlineData("assert(load(string.dump(function() end)))", "field 'dump'")]
    [InlineData("assert(load('\\27LJ\\2', 'x', 'b'))", "wrong mode")]
    [InlineData("local code = '\\27LJ\\2' assert(load(function() local part = code code = nil return part end, 'x', 'b'))", "wrong mode")]
    [InlineData("getmetatable(Game.Building()).__gc = error", "boolean value")]
    [InlineData("setmetatable(Game.Building(), {})", "table expected")]
    [InlineData("getmetatable(1LL).__gc = error", "string value")]
    [InlineData("return (nil + 8LL)[0]", "attempt to")]
    [InlineData("return (8LL)[0]", "cannot be indexed")]
    [InlineData("require('socket.core').tcp():setfd(0)", "'setfd'")]
    [InlineData("getmetatable(require('socket.core').tcp()).__index.setfd(nil, 0)", "'setfd'")]
    public void There_is_no_way_out(string script, string expected)
    {
        Assert.Contains(expected, Assert.Throws<LuaException>(() => host.Run(script)).Message);
        Assert.Equal(5.0, host.Run("return Tools.Add(2, 3)")![0]);
    }

    [Fact]
    public void Finalizers_are_the_programs_own()
    {
        host.Run("""
            local lpeg = require('lpeg')
            for _, thing in ipairs { lpeg.P('a'), require('socket.core').tcp() } do
              local shown = getmetatable(thing)
              assert(shown.__index and not shown.__gc)
              shown.__gc = function() error('in a finalizer') end
            end
            assert(lpeg.P('a') * lpeg.P('b') ~= nil)
            setmetatable({}, { __gc = function() error('in a finalizer') end })
            """);
        host.CollectGarbage();
        host.CollectGarbage();
        Assert.Equal(1.0, host.Run("return 1")![0]);
    }

    [Fact]
    public void The_hosts_own_scripts_do_not_use_what_a_script_has_changed()
    {
        host.Run("""
            for _, library in ipairs { string, table, math, coroutine, debug, package } do
              for name in pairs(library) do library[name] = nil end
            end
            for _, name in ipairs { 'unpack', 'select', 'error', 'loadstring', 'rawget', 'setmetatable', 'tostring' } do _G[name] = function() end end
            """);
        Assert.Throws<LuaException>(() => host.Run("Game.Building():Fail()"));
        Assert.Throws<LuaException>(() => host.Run("local function f(v) return Tools.Apply(f, v) end f(1)"));
        Assert.Equal(10.0, host.Run("return Vector3(10, 20, 0).x")![0]);
    }

    [Fact]
    public void Failures_with_the_same_text_leave_nothing_behind()
    {
        const int rounds = 100_000;
        Fail(1000);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        Fail(rounds);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 2_000_000);

        void Fail(int count)
        {
            for (int i = 0; i < count; i++)
                Assert.Throws<LuaException>(() => host.Run("error('the same', 0)"));
        }
    }
}
