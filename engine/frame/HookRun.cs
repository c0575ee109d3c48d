namespace Engine;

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
