namespace Engine.Lua;

/// <summary>An event table of the scripts that the host calls: a table with a method "Call".</summary>
sealed class LuaBeat(LuaTable table, LuaFunction call) : IDisposable
{
    public static LuaBeat Find(LuaHost host, string name)
    {
        if (host.Global<LuaTable?>(name) is not { } table)
            throw new LuaException($"Lua table {name} not exists");
        return new LuaBeat(table, table.Get<LuaFunction?>("Call") ?? throw new LuaException($"Lua table {name} has no function Call"));
    }

    public void Run() => call.Begin().With(table).Run();

    public void Run(float delta, float realDelta) => call.Begin().With(table).With(delta).With(realDelta).Run();

    public void Dispose()
    {
        call.Dispose();
        table.Dispose();
    }
}
