namespace Client;

[InContent(Name = "QVAITree.QVCheckDistanceToPos")]
public sealed class QVCheckDistanceToPos : ConditionTask<Transform>
{
    public Param<Vector3> checkTargetPos = new();
    public Comparing checkType = Comparing.Less;
    public Param<float> distance = new();

    /// <summary>How far apart equal distances may be.</summary>
    public float floatingPoint = 0.05f;

    protected override bool OnCheck() =>
        checkType.Holds(Vector3.Distance(Agent.Position, checkTargetPos.Value), distance.Value, floatingPoint);
}
