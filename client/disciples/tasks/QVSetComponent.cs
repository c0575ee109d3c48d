namespace Client;

/// <summary>Takes a component off the blackboard.</summary>
[InContent(Name = "QVAITree.QVSetComponent")]
public sealed class QVSetComponent<T> : ActionTask<TreeOwner> where T : Component
{
    public Param<T> component = new();

    protected override void OnStart()
    {
        component.Value = null;
        End(true);
    }
}
