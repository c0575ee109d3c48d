namespace Client;

/// <summary>Does the work of a message. The facade makes a new one for each message it gets.</summary>
public abstract class Command
{
    public abstract void Execute(Message message);
}
