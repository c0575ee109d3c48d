namespace Client;

/// <summary>
/// The events that one component hears. <see cref="On(string, Callback_del)"/> when it begins, <see cref="End"/> when it is
/// destroyed: from then on none of them reaches it, not even a broadcast that is under way.
/// </summary>
public sealed class Listeners
{
    readonly List<(string Name, Delegate Handler)> added = [];
    int ends;

    public void On(string name, Callback_del handler)
    {
        int begun = ends;
        Add(name, (Callback_del)(() =>
        {
            if (begun == ends)
                handler();
        }));
    }

    public void On<T>(string name, Callback_del<T> handler)
    {
        int begun = ends;
        Add(name, (Callback_del<T>)(a =>
        {
            if (begun == ends)
                handler(a);
        }));
    }

    public void On<T, U>(string name, Callback_del<T, U> handler)
    {
        int begun = ends;
        Add(name, (Callback_del<T, U>)((a, b) =>
        {
            if (begun == ends)
                handler(a, b);
        }));
    }

    public void On<T, U, V>(string name, Callback_del<T, U, V> handler)
    {
        int begun = ends;
        Add(name, (Callback_del<T, U, V>)((a, b, c) =>
        {
            if (begun == ends)
                handler(a, b, c);
        }));
    }

    public void End()
    {
        ends++;
        foreach (var (name, handler) in added)
            MsgEvent.Remove(name, handler);
        added.Clear();
    }

    void Add(string name, Delegate handler)
    {
        MsgEvent.Add(name, handler);
        added.Add((name, handler));
    }
}
