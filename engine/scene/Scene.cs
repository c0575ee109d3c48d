/*
 * Keeps the root objects of a scene, in the order in which Scenes.Place appends them.
 */
namespace Engine;

/// <summary>An open scene.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name { get; } = name;
    public bool IsLoaded { get; internal set; }
    public IReadOnlyList<SceneObject> Roots => RootList;
}
