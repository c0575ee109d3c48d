namespace Client;

/// <summary>Calls its records once a second. Registered as "TimeManager".</summary>
[LuaBound]
public sealed class TimerManager : Manager
{
    readonly List<TimerInfo> objects = [];

    /// <summary>Seconds between two runs; StartTimer sets them.</summary>
    [LuaBound]
    public float Interval { get; set; }

    protected override void OnFirstFrame() => StartTimer(AppConst.TimerInterval);

    /// <summary>Calls its records every so many seconds.</summary>
    [LuaBound]
    public void StartTimer(float seconds)
    {
        Interval = seconds;
        CallEvery(nameof(Run), 0, seconds);
    }

    [LuaBound]
    public void StopTimer() => CancelCalls(nameof(Run));

    /// <summary>From the next run on, this one is called too.</summary>
    [LuaBound]
    public void AddTimerEvent(TimerInfo record)
    {
        if (!objects.Contains(record))
            objects.Add(record);
    }

    [LuaBound]
    public void RemoveTimerEvent(TimerInfo record)
    {
        if (objects.Contains(record))
            record.delete = true;
    }

    /// <summary>It is never called again, but stays in the list.</summary>
    [LuaBound]
    public void StopTimerEvent(TimerInfo record)
    {
        if (objects.Contains(record))
            record.stop = true;
    }

    /// <summary>Takes back a removal. A stopped record stays stopped.</summary>
    [LuaBound]
    public void ResumeTimerEvent(TimerInfo record)
    {
        if (objects.Contains(record))
            record.delete = false;
    }

    [ByName]
    void Run()
    {
        for (int i = 0; i < objects.Count; i++)
        {
            var record = objects[i];
            if (record.delete || record.stop)
                continue;
            (record.target.OrNull() as ITimerBehaviour)?.TimerUpdate();
            record.tick++;
        }
        objects.RemoveAll(static record => record.delete);
    }
}

/// <summary>Somebody whom <see cref="TimerManager"/> calls at each of its runs.</summary>
[LuaBound]
public sealed class TimerInfo(string className, EngineObject target)
{
    /// <summary>How often it has been called.</summary>
    public long tick;
    /// <summary>It is passed over, or leaves the list at the next run.</summary>
    public bool stop, delete;
    /// <summary>A component of the host that waits for timers; any other hears nothing.</summary>
    public EngineObject target = target;
    public string className = className;
}

public interface ITimerBehaviour
{
    void TimerUpdate();
}
