namespace Client;

[InContent(Name = "QVAITree.QVCheckObjectIsNull")]
public sealed class QVCheckObjectIsNull : ConditionTask<TreeOwner>
{
    public Param<EngineObject> checkObject = new();

    protected override bool OnCheck() => checkObject.IsMissing;
}
