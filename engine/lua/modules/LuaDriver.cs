namespace Engine.Lua;

/// <summary>
/// Runs the scripts' share of each frame: the event tables "UpdateBeat" and "LateUpdateBeat", which the scripts make. An
/// error there ends that frame's run only.
/// </summary>
public sealed class LuaDriver : Component
{
    LuaBeat? update, lateUpdate;

    /// <summary>Set it in the frame in which the component is added.</summary>
    public LuaHost Host { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        try
        {
            update = LuaBeat.Find(Host, "UpdateBeat");
            lateUpdate = LuaBeat.Find(Host, "LateUpdateBeat");
        }
        catch (LuaException)
        {
            DestroyLater();
            throw;
        }
    }

    protected override void OnFrame()
    {
        try
        {
            update?.Run(Clock.Delta, Clock.RealDelta);
        }
        finally
        {
            Host.ReleaseDropped();
        }
    }

    protected override void OnLateFrame() => lateUpdate?.Run();

    protected override void OnDestroyed()
    {
        update?.Dispose();
        lateUpdate?.Dispose();
    }
}
