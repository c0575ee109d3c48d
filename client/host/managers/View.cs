namespace Client;

/// <summary>Hears the facade's messages for which it was registered with <see cref="Base.RegisterMessage"/>.</summary>
public abstract class View : Base
{
    public virtual void OnMessage(Message message) { }
}
