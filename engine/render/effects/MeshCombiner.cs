using Engine.Lua;

namespace Engine;

/// <summary>
/// Keeps a list of objects that belong together. Drawing joins equal models by itself, so there is nothing to build; hiding
/// the sources is all that can be seen.
/// </summary>
[InContent, LuaBound]
public sealed class MeshCombiner : Component
{
    readonly List<SceneObject> sources = [];

    public bool IsSkinned;

    public int Count => sources.Count;

    public void Add(SceneObject source)
    {
        if (!sources.Contains(source))
            sources.Add(source);
    }

    public void Remove(SceneObject source) => sources.Remove(source);

    public void Clear() => sources.Clear();

    public void ShowSources(bool shown)
    {
        foreach (var source in sources)
        {
            foreach (var view in source.IsAlive() ? source.AllBelow<ModelView>(inactive: true) : [])
                view.Enabled = shown;
        }
    }
}
