namespace Client;

/// <summary>Drifts along its own axes, and comes back on the other side when it has gone too far.</summary>
[InContent]
public sealed class QVMoveCloud : Component
{
    const float Farthest = 1000;

    /// <summary>Units a second.</summary>
    public Vector3 moveDir;
    public float random;

    protected override void OnFirstFrame() => moveDir.Z += Chance.Range(0, random);

    protected override void OnFrame()
    {
        Transform.Move(moveDir * Clock.Delta, ownAxes: true);
        var place = Transform.LocalPosition;
        if (MathF.Abs(place.Z) > Farthest)
            Transform.LocalPosition = place with { Z = -MathF.CopySign(Farthest, place.Z) };
    }
}
