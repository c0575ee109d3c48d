namespace Client;

/// <summary>Switches a part of the unit on or off. Without a name and a number it is the part of the last time.</summary>
[InContent(Name = "QVAITree.QVActiveChildObject")]
public sealed class QVActiveChildObject : ActionTask<Transform>
{
    public Param<bool> isEnableActive = new();
    public Param<string> childName = new();
    public Param<int> childIndex = new(-1);
    Transform? childTran;

    protected override void OnStart()
    {
        var part = Agent;
        if (Agent.ChildCount > 0)
        {
            if (!string.IsNullOrEmpty(childName.Value) || childIndex.Value != -1)
                childTran = Agent.ChildOf(childName.Value, childIndex.Value);
            part = childTran = childTran.OrNull() ?? Agent;
        }
        part.Object.SetActive(isEnableActive.Value);
        End(true);
    }
}
