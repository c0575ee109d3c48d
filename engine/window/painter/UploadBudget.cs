using System.Diagnostics;

namespace Engine.Windowed;

/// <summary>
/// The time that a frame has for bringing meshes and pictures to the graphics card: what is left over comes with the next
/// frames, and the game doesn't stall. With a fixed clock there is no limit, so that runs are equal.
/// </summary>
sealed class UploadBudget(bool unlimited)
{
    static readonly long Most = Stopwatch.Frequency * 6 / 1000;

    long spent, begun;
    bool isHidden;

    public bool IsSpent => !unlimited && !isHidden && spent > Most;

    public void BeginFrame(bool isHidden) => (this.isHidden, spent) = (isHidden, 0);

    public void Begin() => begun = Stopwatch.GetTimestamp();

    public void End() => spent += Stopwatch.GetTimestamp() - begun;
}
