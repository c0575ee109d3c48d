namespace Engine;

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
