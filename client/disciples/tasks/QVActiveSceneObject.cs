namespace Client;

/// <summary>Switches the unit on or off. Off, its tree stands still too.</summary>
[InContent(Name = "QVAITree.QVActiveSceneObject")]
public sealed class QVActiveSceneObject : ActionTask<Transform>
{
    public Param<bool> isEnableActive = new();

    protected override void OnStart()
    {
        Agent.Object.SetActive(isEnableActive.Value);
        End(true);
    }
}
