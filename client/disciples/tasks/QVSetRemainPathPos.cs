namespace Client;

/// <summary>Sets the unit on to where it has come on its way while nobody walked it.</summary>
[InContent(Name = "QVAITree.QVSetRemainPathPos")]
public sealed class QVSetRemainPathPos : ActionTask<TreeOwner>
{
    public Param<int> currentPoint = new();
    public Param<List<Vector3>> vectorPath = new();
    public Param<Vector3> targetPos = new();
    public Param<float> remainTime = new();

    protected override void OnStart()
    {
        if (vectorPath.Value is { Count: > 0 } way && way.Count > currentPoint.Value)
            Skip(way, way.Count - currentPoint.Value);
        End(true);
    }

    void Skip(List<Vector3> way, int left)
    {
        float time = RemainingPath.TimeOf(left, Vector3.Distance(Agent.Transform.Position, targetPos.Value));
        int point = currentPoint.Value + (int)MathF.Ceiling(left * (time - remainTime.Value) / time);
        currentPoint.Value = point;
        if (point < 0)
        {
            LogUtil.LogWarning($"QVSetRemainPathPos:vectorPath array out range,{point}   totalCount:{way.Count}");
        }
        else if (point < way.Count)
        {
            Agent.Transform.Position = way[point];
            way.Clear();
            currentPoint.Value = 0;
        }
    }
}
