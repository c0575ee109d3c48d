namespace Client;

/// <summary>Looks for an animator to put on the blackboard; true when there is none.</summary>
[InContent(Name = "QVAITree.QVCheckHasAnimator")]
public sealed class QVCheckHasAnimator : ConditionTask<TreeOwner>
{
    public Param<Animator> animator = new();

    /// <summary>−1 is the unit itself. Any other number without a name is its first child.</summary>
    public Param<int> childIndex = new(-1);

    public Param<string> childName = new();

    protected override bool OnCheck()
    {
        if (!animator.IsMissing)
            return false;
        var part = childIndex.Value == -1 ? Agent.Transform : Agent.Transform.ChildOf(childName.Value, 0);
        animator.Value = part?.Object.Get<Animator>();
        return animator.IsMissing;
    }
}
