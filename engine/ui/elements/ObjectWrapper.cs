namespace Engine.UI;

/// <summary>
/// Shows a scene object at the place of a <see cref="UIGraph"/>, whose end is the object's end too. One unit of the world is one
/// unit of the interface, y up from the graph's top left corner, −z towards the viewer.
/// </summary>
[LuaBound]
public sealed class ObjectWrapper
{
    SceneObject? target;

    [LuaBound] public ObjectWrapper(SceneObject? target = null) => Target = target;

    /// <summary>The graph that shows it.</summary>
    [LuaBound] public UIGraph? Owner { get; private set; }

    /// <summary>An object that is taken out stands in the scene again.</summary>
    [LuaBound] public SceneObject? Target
    {
        get => target.OrNull();
        set
        {
            if (value == Target)
                return;
            Target?.Transform.SetParent(null, keepWorld: false);
            target = value;
            Enter(Owner);
        }
    }

    internal void Enter(UIGraph? owner)
    {
        Owner = owner;
        if (owner?.Display is { } display)
            Target?.Transform.SetParent(display.Object.Transform, keepWorld: false);
    }
}
