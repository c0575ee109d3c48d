namespace Engine.UI;

// Where interface and scene meet: elements with a scene object, and scene objects within the interface.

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

/// <summary>
/// A component of the interface that stands in the scene, to be read by whoever looks along the object's forward axis. One
/// unit of the interface is one unit of the object; the component's pivot stands at the object's place.
/// </summary>
[InContent, LuaBound]
public sealed class WorldPanel : Component
{
    static readonly List<WorldPanel> Running = [];

    readonly QuadStream quads = new();
    bool isAsked;
    UIComponent? element;

    [LuaBound] public string Package { get; set; } = "";

    /// <summary>The name of the component in its package.</summary>
    [LuaBound] public string ComponentName { get; set; } = "";

    /// <summary>Made when it is first asked for; nothing when the package does not hold it.</summary>
    [LuaBound] public UIComponent? Element
    {
        get
        {
            if (element == null && Packages.Create(Package, ComponentName) is UIComponent made)
            {
                made.Surroundings = Object;
                element = made;
            }
            return element;
        }
    }

    internal static void Reset() => Running.Clear();

    /// <summary>Adds all panels on layers that are seen, the farthest first.</summary>
    /// <param name="view">From the world to the picture.</param>
    internal static void Collect(List<PanelDraw> panels, in Matrix4x4 view, int mask)
    {
        foreach (var panel in Running)
        {
            if ((mask >> panel.Object.Layer & 1) == 0 || panel.Find() is not { IsDisposed: false } element)
                continue;
            panels.Add(panel.Draw(element, panel.Transform.ToWorldMatrix * view));
        }
        panels.Sort(static (a, b) => b.ToClip.M44.CompareTo(a.ToClip.M44));
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    protected override void OnDestroyed() => element?.Dispose();

    /// <summary>The package may come later than the panel.</summary>
    UIComponent? Find()
    {
        if (isAsked || !Packages.Has(Package))
            return element;
        isAsked = true;
        return Element;
    }

    PanelDraw Draw(UIElement element, in Matrix4x4 view)
    {
        // text is drawn in the pixels of the window, so that the panel shares the glyphs of all others
        float scale = Stage.Current.PaintScale;
        quads.Clear();
        element.Draw(quads, new DrawState(Vector2.Zero, new Vector2(scale), 1, Everywhere, null));
        var corner = element.Pivot * element.Size;
        // cameras see wrapped objects by themselves, once they stand where their graph is
        foreach (var inside in quads.Objects)
        {
            var (holder, place) = (inside.Object.Transform.Parent!, inside.State.Origin / scale - corner);
            holder.Position = Transform.ToWorld(new Vector3(place.X, -place.Y, 0));
        }
        var toObject = Matrix4x4.CreateScale(1 / scale, -1 / scale, 1) * Matrix4x4.CreateTranslation(-corner.X, corner.Y, 0);
        return new PanelDraw(quads, toObject * view);
    }

    static Rect Everywhere => new(-1e6f, -1e6f, 2e6f, 2e6f);
}
