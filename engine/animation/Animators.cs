namespace Engine;

/// <summary>The animators that the frame moves on, in the order in which they were enabled.</summary>
static class Animators
{
    static readonly HookRun Steps = new(static _ => 0, static component => ((Animator)component).Step());

    public static void Add(Animator animator) => Steps.Add(animator);

    public static void Run() => Steps.Run();

    public static void Reset() => Steps.Clear();
}
