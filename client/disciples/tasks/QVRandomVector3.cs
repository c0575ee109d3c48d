namespace Client;

/// <summary>Draws a point around another one.</summary>
[InContent(Name = "QVAITree.QVRandomVector3")]
public sealed class QVRandomVector3 : ActionTask<TreeOwner>
{
    /// <summary>Around the unit itself.</summary>
    public bool isSelfTarget;

    public Param<Vector3> targetVector = new(), resultVector = new();
    public Vector3 minRange, maxRange;
    public IgnoreAxis ignoreAxis = IgnoreAxis.None;

    protected override void OnStart()
    {
        if (isSelfTarget)
            targetVector.Value = Agent.Transform.Position;
        resultVector.Value = targetVector.Value + new Vector3(
            ignoreAxis == IgnoreAxis.X ? 0 : Chance.Range(minRange.X, maxRange.X),
            ignoreAxis == IgnoreAxis.Y ? 0 : Chance.Range(minRange.Y, maxRange.Y),
            ignoreAxis == IgnoreAxis.Z ? 0 : Chance.Range(minRange.Z, maxRange.Z));
        End(true);
    }
}
