namespace Client;

/// <summary>A message to another object, or to one of its components.</summary>
[InContent(Name = "QVAITree.QVSendCompnentMessageByObject")]
public sealed class QVSendCompnentMessageByObject : QVSendMessage
{
    public Param<SceneObject> sendObject = new();
    public Param<string> componentName = new(), messageName = new();
    public Param<object> argument = new();
    Component? m_component;

    protected override void OnStart()
    {
        if (sendObject.Value is not { } target)
        {
            EngineLog.Error("Send Object Can't be empty!", Agent);
            End(false);
        }
        else if (!string.IsNullOrEmpty(componentName.Value) && (m_component = target.Get(componentName.Value)) == null)
        {
            EngineLog.Error($"\"{target.Name}\" has no component {componentName.Value}", Agent);
            End(false);
        }
    }

    protected override void Send()
    {
        if (m_component.OrNull() is { } component)
            ByName.Call(component, messageName.Value ?? "", argument.Value);
        else
            sendObject.Value?.Send(messageName.Value ?? "", argument.Value);
        End(true);
    }
}
