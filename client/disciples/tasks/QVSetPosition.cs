namespace Client;

[InContent(Name = "QVAITree.QVSetPosition")]
public sealed class QVSetPosition : ActionTask<Transform>
{
    public Param<Vector3> targetVector = new();
    public IgnoreAxis ignoreAxis = IgnoreAxis.None;

    protected override void OnStart()
    {
        var (own, target) = (Agent.Position, targetVector.Value);
        Agent.Position = new Vector3(
            ignoreAxis == IgnoreAxis.X ? own.X : target.X,
            ignoreAxis == IgnoreAxis.Y ? own.Y : target.Y,
            ignoreAxis == IgnoreAxis.Z ? own.Z : target.Z);
        End(true);
    }
}
