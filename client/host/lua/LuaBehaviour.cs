namespace Client;

/// <summary>Tells its life to a script: each event calls the function whose dotted name is the name of the scene object.</summary>
[LuaBound, InContent]
public class LuaBehaviour : View
{
    [LuaHidden] public string? data;
    [LuaHidden] public Dictionary<string, LuaFunction> buttons = [];

    protected override void OnCreated() => Util.CallMethod(Name, "Awake", Object);

    protected override void OnFirstFrame()
    {
        Util.CallMethod(Name, "Start");
        Util.CallMethod(Name, "AddListener");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Util.CallMethod(Name, "OnEnable");
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Util.CallMethod(Name, "OnDisable");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Util.ClearMemory();
        Util.CallMethod(Name, "RemoveListener");
    }
}
