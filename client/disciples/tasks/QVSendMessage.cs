namespace Client;

/// <summary>Base of the tasks that call a method by its name after a while.</summary>
public abstract class QVSendMessage : ActionTask<TreeOwner>
{
    public Param<float> delay = new();

    protected sealed override void OnTick()
    {
        if (Elapsed >= delay.Value)
            Send();
    }

    /// <summary>Sends once and ends. What is called may stop the tree or start another one.</summary>
    protected abstract void Send();
}
