namespace Client;

[InContent(Name = "QVAITree.QVSendBoolMessage")]
public sealed class QVSendBoolMessage : QVSendMessage
{
    public Param<string> messageName = new();
    public Param<bool> isTrue = new();

    protected override void Send()
    {
        Agent.Object.Send(messageName.Value ?? "", isTrue.Value, required: true);
        End(true);
    }
}
