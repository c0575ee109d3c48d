using System.Diagnostics;

namespace Tests.Net;

/// <summary>The part of the client that talks to servers, with the script "client.lua".</summary>
public abstract class NetworkTest : EngineTest
{
    protected NetworkTest()
    {
        new SceneObject("GameManager");
        var facade = AppFacade.Instance;
        facade.RegisterCommand("DispatchMessage", typeof(SocketCommand));
        facade.AddManager<QVBehaviourMgr>("QVBehaviourMgr");
        var scripts = facade.AddManager<LuaManager>("LuaManager");
        Network = facade.AddManager<NetworkManager>("NetworkManager");
        facade.AddManager<DeviceInfoManager>("DeviceInfoManager");

        scripts.InitLuaEnv();
        Scripts = scripts.Lua!;
        Scripts.Run(File.ReadAllText(Path.Combine(Repository.Root, "tests/net/client.lua")), "=client.lua");
        App.RunFrames(1);
    }

    internal NetworkManager Network { get; }
    protected LuaHost Scripts { get; }

    /// <summary>What the scripts were called with since the last time, one call a line.</summary>
    protected string TakeCalls() => (string)Scripts.Call("takeCalls")![0]!;

    protected object? Global(string name) => Scripts.Run("return " + name)?[0];

    /// <summary>Runs frames, each as long as servers take, until the condition holds.</summary>
    protected static void Until(Func<bool> condition)
    {
        var patience = Stopwatch.StartNew();
        bool holds = false;
        App.BeginOutside();
        App.RunUntil(() => (holds = condition()) || patience.Elapsed.TotalSeconds > 20, int.MaxValue);
        App.EndOutside();
        Assert.True(holds);
    }
}
