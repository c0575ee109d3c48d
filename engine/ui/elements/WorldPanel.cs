namespace Engine.UI;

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
