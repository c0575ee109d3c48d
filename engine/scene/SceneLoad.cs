namespace Engine;

/// <summary>
/// A scene on its way. The progress rises to exactly 0.9f and waits there for <see cref="AllowActivation"/>; then the objects
/// are made and it is 1. Compare with <c>0.9f</c>: the double 0.9 is larger.
/// </summary>
public sealed class SceneLoad(string name, bool additive) : Operation
{
    public const float Ready = 0.9f;

    public bool AllowActivation { get; set; } = true;
    public string Name { get; } = name;
    public bool Additive { get; } = additive;

    /// <summary>Nothing is made of it any more; its completion comes with an error.</summary>
    public void Cancel() => Fail($"The scene \"{Name}\" is not wanted any more.");

    /// <summary>Missing while the scene is still being read.</summary>
    internal SceneAsset? Asset { get; set; }
}
