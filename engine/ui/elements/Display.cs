namespace Engine.UI;

/// <summary>
/// Lends an element a scene object, so that engine components can live on it. It is made when first asked for,
/// together with those of all parents; most elements never need one.
/// </summary>
[LuaBound]
public sealed class Display
{
    readonly UIElement element;
    SceneObject? sceneObject;

    internal Display(UIElement element) => this.element = element;

    /// <summary>Active while the element is visible, whether it has been added to anything or not.</summary>
    [LuaBound] public SceneObject Object
    {
        get
        {
            if (sceneObject == null)
            {
                sceneObject = new SceneObject(element.Name, Stage.Current.Object.Transform);
                Refresh();
            }
            return sceneObject;
        }
    }

    /// <summary>Somebody has destroyed the scene object, and with it what lived there.</summary>
    public bool HasEnded => sceneObject != null && !sceneObject.IsAlive();

    internal void Refresh()
    {
        // at the end of the program the scene objects go first
        if (!sceneObject.IsAlive())
            return;
        var parent = element.Parent?.Display?.Object ?? element.Surroundings.OrNull() ?? Stage.Current.Object;
        if (sceneObject.Transform.Parent != parent.Transform)
            sceneObject.Transform.SetParent(parent.Transform, keepWorld: false);
        if (sceneObject.Active != element.InternalVisible)
            sceneObject.SetActive(element.InternalVisible);
    }

    internal void Destroy() => sceneObject?.DestroyNow();
}
