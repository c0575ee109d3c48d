namespace Client;

static class RoutineConst
{
    /// <summary>The wait for the end of the frame, shared by all routines.</summary>
    public static readonly WaitForFrameEnd WaitForFrame = WaitForFrameEnd.Instance;
}
