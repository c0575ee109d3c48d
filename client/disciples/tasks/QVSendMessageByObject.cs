namespace Client;

/// <summary>A message to another object.</summary>
[InContent(Name = "QVAITree.QVSendMessageByObject")]
public sealed class QVSendMessageByObject<T> : QVSendMessage
{
    public Param<SceneObject> sendObject = new();
    public Param<string> methodName = new();
    public Param<T> argument = new();

    protected override void Send()
    {
        sendObject.Value?.Send(methodName.Value ?? "", argument.Value);
        End(true);
    }
}
