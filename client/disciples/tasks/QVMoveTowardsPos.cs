namespace Client;

/// <summary>Moves straight to a place, whatever stands in between, without turning.</summary>
[InContent(Name = "QVAITree.QVMoveTowardsPos")]
public sealed class QVMoveTowardsPos : ActionTask<Transform>
{
    public Param<Vector3> targetPos = new();
    public Param<float> speed = new(2), stopDistance = new(0.1f);

    /// <summary>Never ends, and so follows a place that moves.</summary>
    public bool repeat;

    protected override void OnStart() => Move();

    protected override void OnTick() => Move();

    void Move()
    {
        var target = targetPos.Value;
        if (Vector3.Distance(Agent.Position, target) > stopDistance.Value)
            Agent.Position = Maths.Towards(Agent.Position, target, speed.Value * Clock.Delta);
        else if (!repeat)
            End(true);
    }
}
