namespace Client;

/// <summary>Somebody whom <see cref="TimerManager"/> calls at each of its runs.</summary>
[LuaBound]
public sealed class TimerInfo(string className, EngineObject target)
{
    public long tick;
    public bool stop, delete;
    public EngineObject target = target;
    public string className = className;
}
