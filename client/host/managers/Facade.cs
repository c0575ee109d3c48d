namespace Client;

/// <summary>
/// Finds by name who does something: the command or the views for a message, the manager for a service. What people get
/// wrong: a view hears a message only while no command has its name.
/// </summary>
public abstract class Facade
{
    const string HostObject = "GameManager";

    readonly Lock gate = new();
    readonly Dictionary<string, Type> commands = [];
    readonly Dictionary<string, List<View>> views = [];
    readonly Dictionary<string, Component> managers = [];
    SceneObject? host;

    protected Facade() => InitFramework();

    /// <summary>All registered managers, by name.</summary>
    public IReadOnlyDictionary<string, Component> Managers => managers;

    protected virtual void InitFramework() { }

    public virtual void RegisterCommand(string name, Type command)
    {
        lock (gate)
            commands[name] = command;
    }

    public virtual void RemoveCommand(string name)
    {
        lock (gate)
            commands.Remove(name);
    }

    public virtual bool HasCommand(string name)
    {
        lock (gate)
            return commands.ContainsKey(name);
    }

    /// <summary>Runs the command of that name, or else tells the views that registered for it, before it returns.</summary>
    public void Send(string name, object? body = null)
    {
        Type? command;
        View[] receivers;
        lock (gate)
        {
            command = commands.GetValueOrDefault(name);
            receivers = command == null && views.TryGetValue(name, out var registered) ? [.. registered] : [];
        }
        var message = new Message(name, body);
        if (command != null)
            ((Command)Activator.CreateInstance(command)!).Execute(message);
        foreach (var view in receivers)
            view.OnMessage(message);
    }

    public void RegisterView(View view, IEnumerable<string> names)
    {
        lock (gate)
        {
            foreach (string name in names)
            {
                if (!views.TryGetValue(name, out var registered))
                    views.Add(name, registered = []);
                if (!registered.Contains(view))
                    registered.Add(view);
            }
        }
    }

    public void RemoveView(View view, IEnumerable<string> names)
    {
        lock (gate)
        {
            foreach (string name in names)
                views.GetValueOrDefault(name)?.Remove(view);
        }
    }

    /// <summary>Adds the manager to the host object and runs its creation; when the name is taken, gives the one that is there.</summary>
    public T AddManager<T>(string name) where T : Component, new()
    {
        if (managers.GetValueOrDefault(name).OrNull() is { } present)
            return (T)present;
        host = host.OrNull() ?? World.Find(HostObject)
            ?? throw new InvalidOperationException($"The scene has no object \"{HostObject}\" to carry the managers.");
        var manager = host.Add<T>();
        managers[name] = manager;
        return manager;
    }

    /// <summary>Nothing for a name that is not registered and for a manager that was destroyed.</summary>
    public T? GetManager<T>(string name) where T : Component => managers.GetValueOrDefault(name).OrNull() as T;
}

/// <summary>Hears the facade's messages for which it was registered with <see cref="Base.RegisterMessage"/>.</summary>
public abstract class View : Base
{
    public virtual void OnMessage(Message message) { }
}

/// <summary>Does the work of a message. The facade makes a new one for each message it gets.</summary>
public abstract class Command
{
    public abstract void Execute(Message message);
}

/// <summary>What is sent through the facade: a name and whatever belongs to it.</summary>
public sealed record Message(string Name, object? Body);
