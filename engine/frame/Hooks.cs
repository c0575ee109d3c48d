namespace Engine;

// Which components a frame calls, and in which order.

/// <summary>Keeps the components whose hooks the frame has to call.</summary>
static class Hooks
{
    static readonly HookRun Updates = new(kind => kind.Order.Update, component => component.CallFrame());
    static readonly HookRun Lates = new(kind => kind.Order.Late, component => component.CallLateFrame());
    static List<Component> starting = [], started = [];

    public static void Add(Component component)
    {
        if (component.Kind.HasFirstFrame && !component.HasStarted)
            starting.Add(component);
        if (component.Kind.HasFrame)
            Updates.Add(component);
        if (component.Kind.HasLateFrame)
            Lates.Add(component);
    }

    public static void Start()
    {
        (starting, started) = (started, starting);
        foreach (var component in started)
        {
            if (component.IsOn)
                component.EnsureStarted();
        }
        started.Clear();
    }

    public static void Update() => Updates.Run();

    public static void Late() => Lates.Run();

    public static void Reset()
    {
        starting.Clear();
        started.Clear();
        Updates.Clear();
        Lates.Clear();
    }
}

/// <summary>
/// The components that take part in one phase. Who was enabled before the phase began takes part; who is disabled
/// meanwhile is passed over.
/// </summary>
sealed class HookRun(Func<ComponentKind, int> orderOf, Action<Component> hook)
{
    readonly record struct Entry(Component Component, int Order, long Enabling);

    readonly List<Entry> entries = [], added = [];

    public void Add(Component component) =>
        added.Add(new Entry(component, orderOf(component.Kind), component.Enabling));

    public void Run()
    {
        foreach (var entry in added)
            Insert(entry);
        added.Clear();
        int kept = 0;
        for (int i = 0; i < entries.Count; i++)
        {
            var entry = entries[i];
            if (entry.Component.Enabling != entry.Enabling)
                continue;
            entries[kept++] = entry;
            Call(entry.Component);
        }
        entries.RemoveRange(kept, entries.Count - kept);
    }

    public void Clear()
    {
        entries.Clear();
        added.Clear();
    }

    void Call(Component component)
    {
        try
        {
            component.EnsureStarted();
            hook(component);
        }
        catch (Exception error)
        {
            EngineLog.Failure("A component failed", error, component);
        }
    }

    void Insert(Entry entry)
    {
        int at = entries.Count;
        while (at > 0 && entries[at - 1].Order > entry.Order)
            at--;
        entries.Insert(at, entry);
    }
}

/// <summary>Where a component's per-frame and late hooks run among those of others: lower first, 0 without the attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunOrderAttribute(int update, int late) : Attribute
{
    public int Update { get; } = update;
    public int Late { get; } = late;
}
