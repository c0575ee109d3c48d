using System.Collections;

namespace Client;

/// <summary>Runs routines that belong to no component and outlive the scenes. They can be ended by their tag.</summary>
public sealed class RoutineRunner : QVBehaviour
{
    static RoutineRunner? instance;

    readonly RoutineScheduler scheduler = new();

    static RoutineRunner() => App.OnReset(() => instance = null);

    static RoutineRunner Instance => instance.OrNull() ?? new SceneObject(nameof(RoutineRunner)).Add<RoutineRunner>();

    /// <summary>The first stretch runs at once, up to the first wait.</summary>
    public static Routine Run(IEnumerator steps, string? tag = null) => Instance.scheduler.Run(steps, tag);

    public static void Kill(string tag) => instance.OrNull()?.scheduler.Kill(tag);

    public static void KillAll() => instance.OrNull()?.scheduler.KillAll();

    public override void MonoUpdate() => scheduler.Update();

    public override void MonoLateUpdate() => scheduler.LateUpdate();

    protected override void OnCreated()
    {
        instance = this;
        Object.KeepAcrossScenes();
        isReqLateUpdate = true;
    }
}

static class RoutineConst
{
    /// <summary>One for all routines: it holds nothing.</summary>
    public static readonly WaitForFrameEnd WaitForFrame = WaitForFrameEnd.Instance;
}
