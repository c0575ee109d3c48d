namespace Client;

/// <summary>Puts a component of the unit, or of a part of it, on the blackboard.</summary>
[InContent(Name = "QVAITree.QVGetComponentInChild")]
public sealed class QVGetComponentInChild<T> : ActionTask<Transform> where T : Component
{
    public Param<T> saveAs = new();
    public Param<string> childName = new();
    public Param<int> childIndex = new(-1);

    protected override void OnStart()
    {
        if (Agent.ChildCount == 0 || saveAs.Value?.GetType() == typeof(T))
        {
            End(true);
            return;
        }
        saveAs.Value = Agent.ChildOf(childName.Value, childIndex.Value)?.Object.Get<T>() ?? Agent.Object.Below<T>();
        End(!saveAs.IsMissing);
    }
}
