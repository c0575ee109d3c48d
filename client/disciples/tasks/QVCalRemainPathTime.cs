namespace Client;

/// <summary>Notes how long the rest of a way takes, so that it can go on elsewhere; see <see cref="QVSetRemainPathPos"/>.</summary>
[InContent(Name = "QVAITree.QVCalRemainPathTime")]
public sealed class QVCalRemainPathTime : ActionTask<TreeOwner>
{
    public Param<int> currentPoint = new();
    public Param<List<Vector3>> vectorPath = new();
    public Param<Vector3> targetPos = new();
    public Param<float> remainTime = new();

    protected override void OnStart()
    {
        if (vectorPath.Value is not { } way)
        {
            LogUtil.LogError("QVCalRemainPathTime Node: The current path point or path data is empty and cannot be computed!");
            Pause();
            return;
        }
        int left = way.Count - currentPoint.Value;
        remainTime.Value = left < 1 ? 1 : RemainingPath.TimeOf(left, Vector3.Distance(Agent.Transform.Position, targetPos.Value));
        End(true);
    }
}
