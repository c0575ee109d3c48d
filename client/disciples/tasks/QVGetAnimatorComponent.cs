namespace Client;

/// <summary>Puts the animator of the unit, or of a part of it, on the blackboard.</summary>
[InContent(Name = "QVAITree.QVGetAnimatorComponent")]
public sealed class QVGetAnimatorComponent : ActionTask<Transform>
{
    public Param<Animator> animator = new();
    public Param<int> childIndex = new(-1);
    public Param<string> childName = new();

    protected override void OnStart()
    {
        if (animator.IsMissing)
            animator.Value = Part()?.Object.Get<Animator>();
        End(true);
    }

    // a number goes before a name here
    Transform? Part()
    {
        if (Agent.ChildCount == 0 || childIndex.Value == -1 && string.IsNullOrEmpty(childName.Value))
            return Agent;
        return Agent.ChildOf(childIndex.Value == -1 ? childName.Value : null, childIndex.Value);
    }
}
