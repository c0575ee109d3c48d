namespace Client;

/// <summary>Counts a time down. A variable is left with what remains when the task is cut short, so that the game can go on from there.</summary>
[InContent(Name = "QVAITree.QVWait")]
public sealed class QVWait : ActionTask<TreeOwner>
{
    public Param<float> waitTime = new(1);
    public Finish finishStatus = Finish.Success;
    float left;

    // a time that content fixes is waited anew in every run
    protected override void OnStart() => left = waitTime.Value;

    protected override void OnTick()
    {
        if (waitTime.Variable == null)
            left -= Clock.Delta;
        else
            left = waitTime.Value -= Clock.Delta;
        if (left <= 0)
            End(finishStatus == Finish.Success);
    }
}
