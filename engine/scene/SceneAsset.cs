namespace Engine;

/// <summary>What a scene is made of: templates that are copied when it is loaded.</summary>
public sealed class SceneAsset : EngineObject
{
    public List<SceneObject> Templates { get; } = [];
}
