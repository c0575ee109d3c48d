namespace Client;

/// <summary>Takes each packet that the servers sent.</summary>
public sealed class SocketCommand : Command
{
    public override void Execute(Message message) { }
}
