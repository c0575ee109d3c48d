namespace Client;

/// <summary>A message to one component of the unit, or without its name to all. The task has ended by then, so it may be the last of its tree.</summary>
[InContent(Name = "QVAITree.QVSendCompnentMessage")]
public sealed class QVSendCompnentMessage : QVSendMessage
{
    public Param<string> componentName = new(), messageName = new();
    public Param<object> argument = new();
    Component? m_component;

    protected override void OnStart()
    {
        if (string.IsNullOrEmpty(componentName.Value))
            return;
        m_component = Agent.Object.Get(componentName.Value);
        if (m_component != null)
            return;
        EngineLog.Error($"\"{Agent.Name}\" has no component {componentName.Value}", Agent);
        End(false);
    }

    protected override void Send()
    {
        End(true);
        if (m_component.OrNull() is { } component)
            ByName.Call(component, messageName.Value ?? "", argument.Value);
        else
            Agent.Object.Send(messageName.Value ?? "", argument.Value);
    }
}
