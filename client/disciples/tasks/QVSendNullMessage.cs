namespace Client;

/// <summary>A message without an argument. Nobody has to hear it.</summary>
[InContent(Name = "QVAITree.QVSendNullMessage")]
public sealed class QVSendNullMessage : QVSendMessage
{
    public Param<string> messageName = new();

    protected override void Send()
    {
        Agent.Object.Send(messageName.Value ?? "");
        End(true);
    }
}
