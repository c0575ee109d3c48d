using Engine.Lua.Protobuf;

namespace Client;

/// <summary>
/// Owns the one Lua state of the run: makes the scripts readable, starts them, and calls their functions. Whatever a script
/// does wrong reaches the caller as a <see cref="LuaException"/>.
/// </summary>
[LuaBound]
public sealed partial class LuaManager : Manager
{
    static readonly string[] CodeBundles =
        ["lua", "lua.binding", "lua.common", "lua.logic", "lua.net", "lua.protocol", "lua.3rd", "lua.module"];

    LuaHost? lua;
    LuaLoader? loader;
    LuaDriver? loop;

    /// <summary>The Lua state exists, so that events of the application can be passed on.</summary>
    [LuaBound]
    public bool isInitEnv { get; set; }

    /// <summary>Nothing before the state is made and after it was closed.</summary>
    public LuaHost? Lua => lua;

    /// <summary>Makes the state with its modules and the host's classes. No script runs yet.</summary>
    [LuaBound]
    public void InitLuaEnv()
    {
        if (lua != null)
            throw new InvalidOperationException("The scripts' state has been made already.");
        loader = new LuaLoader();
        lua = new LuaHost(loader);
        PbModule.Open(lua);
        lua.Modules.OpenNativeModules();
        Engine.LuaBindings.Register(lua);
        LuaBindings.Register(lua);
        lua.Routines.Owner = this;
        isInitEnv = true;
    }

    /// <summary>Opens the code bundles, runs "Main.lua" and its function "Main", and from then on the scripts' share of each frame.</summary>
    [LuaBound]
    public void InitStart()
    {
        AddSearchPaths();
        if (loader!.beZip)
        {
            foreach (string name in CodeBundles)
                loader.AddBundle(name);
        }
        EngineLog.Plain("LuaState start");
        DoFile("Base.lua");
        DoFile("Main.lua");
        lua!.Call("Main");

        loop = Object.Add<LuaDriver>();
        loop.Host = lua;
    }

    /// <summary>Runs a script by the name of its file.</summary>
    [LuaBound]
    public void DoFile(string name) => lua!.RunFile(name);

    /// <summary>Runs a text as a script.</summary>
    [LuaBound]
    public void DoString(string chunk) => lua!.Run(chunk, "LuaState");

    /// <summary>Opens one more code bundle; nothing to do while scripts are plain files.</summary>
    [LuaBound]
    public void AddLuaBundle(string name)
    {
        if (loader?.beZip == true)
            loader.AddBundle(name);
    }

    /// <summary>Calls what stands in the scripts under a name like "Game.OnInitOK". Nothing when there is none, or when it gave nothing back.</summary>
    public object?[]? CallFunction(string name, params ReadOnlySpan<object?> arguments) => lua?.Call(name, arguments);

    /// <summary>The same for scripts.</summary>
    [LuaBound]
    public static int CallFunction(LuaCall call)
    {
        const int first = 3; // after the manager and the name
        var arguments = new object?[Math.Max(call.Count - first + 1, 0)];
        for (int i = 0; i < arguments.Length; i++)
            arguments[i] = call.Get<object?>(first + i);
        try
        {
            return call.Return(call.Self<LuaManager>().CallFunction(call.Get<string>(2), arguments));
        }
        finally
        {
            foreach (object? argument in arguments)
                (argument as LuaReference)?.Dispose();
        }
    }

    /// <summary>Frees memory of the scripts, which holds the frame.</summary>
    [LuaBound]
    public void LuaGC() => lua?.CollectGarbage();

    /// <summary>Ends the scripts for good.</summary>
    [LuaBound]
    public void Close()
    {
        lua?.Dispose(); // fails when a script asks for it, and then all goes on
        lua = null;
        loop?.DestroyNow();
        loop = null;
        loader?.Dispose();
        loader = null;
    }

    void AddSearchPaths()
    {
        if (AppConst.LuaBundleMode)
        {
            Search(Util.DataPath + "lua");
            return;
        }
        Search(AppConst.FrameworkRoot + "/Lua");
        Search(LuaConst.bindingDir);
        Search(AppConst.FrameworkRoot.Replace("Assets", ""));

        void Search(string folder) => loader!.AddSearchPath(folder + "/?.lua");
    }
}
