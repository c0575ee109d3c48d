namespace Engine;

/// <summary>All trees of the running game: their part of the frame, and what they share.</summary>
public static class Trees
{
    static readonly HookRun Ticks = new(static _ => 0, static owner => ((TreeOwner)owner).Tick());
    static bool isStopped;

    public static bool AreStopped => isStopped;

    /// <summary>Trees reach these variables as "global.NAME".</summary>
    public static Blackboard Global { get; private set; } = new();

    /// <summary>Lets all trees go on that <see cref="StopAll"/> has held.</summary>
    public static void StartAll() => isStopped = false;

    /// <summary>Holds all trees where they are.</summary>
    public static void StopAll() => isStopped = true;

    internal static void Add(TreeOwner owner) => Ticks.Add(owner);

    internal static void Run()
    {
        if (!isStopped)
            Ticks.Run();
    }

    internal static void Reset()
    {
        Ticks.Clear();
        Global = new Blackboard();
        isStopped = false;
    }
}
