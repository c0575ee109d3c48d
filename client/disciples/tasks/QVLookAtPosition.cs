namespace Client;

[InContent(Name = "QVAITree.QVLookAtPosition")]
public sealed class QVLookAtPosition : ActionTask<Transform>
{
    public Param<Vector3> lookPosition = new();

    /// <summary>Never ends, and so keeps an eye on a place that moves.</summary>
    public bool repeat;

    protected override void OnStart() => DoLook();

    protected override void OnTick() => DoLook();

    void DoLook()
    {
        Agent.LookAt(lookPosition.Value with { Y = Agent.Position.Y });
        if (!repeat)
            End(true);
    }
}
