namespace Client;

// Who tells whom, and how:
//  - one part of the client the others: MsgEvent, with the names of Event_Name;
//  - the client the scripts: Util.CallMethod with the name of a function, which "check" looks for;
//  - scripts the client: whatever is marked [LuaBound], mostly in Util; "dotnet run --project tools -- script-api" lists it;
//  - scripts each other: Events, in content/scripts/events.lua.
// Messages of the facade (Facade.Send) only lead packets to DataProcess and the start to the update panel.

/// <summary>
/// The host's event bus: whoever raises an event runs its handlers at once, in the order in which they were added. What
/// people get wrong: all handlers of a name and its broadcasts have the same argument types, to the letter; a handler is
/// called until it is removed, whatever became of its object; a failing one ends the broadcast.
/// </summary>
public static class MsgEvent
{
    static readonly Dictionary<string, Delegate?> eventDict = [];
    static readonly List<string> permanentMsg = [];

    static MsgEvent() => App.OnReset(() =>
    {
        eventDict.Clear();
        permanentMsg.Clear();
    });

    public sealed class ListenerException(string message) : Exception(message);

    public sealed class BroadcastException(string message) : Exception(message);

    public static bool HasListener(string name) => eventDict.ContainsKey(name);

    public static void AddPermanent(string name) => permanentMsg.Add(name);

    public static void AddListener(string name, Callback_del handler) => Add(name, handler);

    public static void AddListener<T>(string name, Callback_del<T> handler) => Add(name, handler);

    public static void AddListener<T, U>(string name, Callback_del<T, U> handler) => Add(name, handler);

    public static void AddListener<T, U, V>(string name, Callback_del<T, U, V> handler) => Add(name, handler);

    public static void RemoveListener(string name, Callback_del handler) => Remove(name, handler);

    public static void RemoveListener<T>(string name, Callback_del<T> handler) => Remove(name, handler);

    public static void RemoveListener<T, U>(string name, Callback_del<T, U> handler) => Remove(name, handler);

    public static void RemoveListener<T, U, V>(string name, Callback_del<T, U, V> handler) => Remove(name, handler);

    public static void Broadcast(string name) => Find<Callback_del>(name)?.Invoke();

    public static void Broadcast<T>(string name, T a) => Find<Callback_del<T>>(name)?.Invoke(a);

    public static void Broadcast<T, U>(string name, T a, U b) => Find<Callback_del<T, U>>(name)?.Invoke(a, b);

    public static void Broadcast<T, U, V>(string name, T a, U b, V c) => Find<Callback_del<T, U, V>>(name)?.Invoke(a, b, c);

    public static void Broadcast<T, U, V, W>(string name, T a, U b, V c, W d) =>
        Find<Callback_del<T, U, V, W>>(name)?.Invoke(a, b, c, d);

    internal static void Add(string name, Delegate? handler)
    {
        eventDict.TryGetValue(name, out var present);
        if (present != null && handler != null && present.GetType() != handler.GetType())
            throw new ListenerException($"Attempting to add listener with inconsistent signature for event type {name}. "
                + $"Current listeners have type {present.GetType().Name} and listener being added has type {handler.GetType().Name}");
        eventDict[name] = Delegate.Combine(present, handler);
    }

    internal static void Remove(string name, Delegate handler)
    {
        if (!eventDict.TryGetValue(name, out var present))
            return;
        if (present == null)
            throw new ListenerException($"Attempting to remove listener with for event type \"{name}\" but current listener is null.");
        if (present.GetType() != handler.GetType())
            throw new ListenerException($"Attempting to remove listener with inconsistent signature for event type {name}. "
                + $"Current listeners have type {present.GetType().Name} and listener being removed has type {handler.GetType().Name}");
        if (Delegate.Remove(present, handler) is { } rest)
            eventDict[name] = rest;
        else
            eventDict.Remove(name);
    }

    /// <summary>The handlers as they stand now. What a handler adds or removes while it runs counts from the next broadcast on.</summary>
    static T? Find<T>(string name) where T : Delegate
    {
        if (!eventDict.TryGetValue(name, out var present))
            return null;
        return present as T ?? throw new BroadcastException(
            $"Broadcasting message \"{name}\" but listeners have a different signature than the broadcaster.");
    }
}

// An event's handlers all have one of these types, its signature.
public delegate void Callback_del();

public delegate void Callback_del<T>(T a);

public delegate void Callback_del<T, U>(T a, U b);

public delegate void Callback_del<T, U, V>(T a, U b, V c);

public delegate void Callback_del<T, U, V, W>(T a, U b, V c, W d);
