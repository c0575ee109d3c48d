namespace Client;

/// <summary>A message to what the unit hangs on.</summary>
[InContent(Name = "QVAITree.QVSendParentMessage")]
public sealed class QVSendParentMessage<T> : QVSendMessage
{
    public Param<string> methodName = new();
    public Param<T> argument = new();

    protected override void Send()
    {
        if (Agent.Transform.Parent is { } parent)
            parent.Object.Send(methodName.Value ?? "", argument.Value, required: true);
        else
            EngineLog.Error($"\"{Agent.Name}\" hangs on nothing that could hear \"{methodName.Value}\"", Agent);
        End(true);
    }
}
