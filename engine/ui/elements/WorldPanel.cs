namespace Engine.UI;

/// <summary>
/// A component of the interface that stands in the scene, to be read by whoever looks along the object's forward axis. One
/// unit of the interface is one unit of the object; the component's pivot stands at the object's place.
/// </summary>
[InContent, LuaBound]
public sealed class WorldPanel : Component
{
    static readonly List<WorldPanel> Running = [];
    static readonly QuadStream Quads = new();

    UIComponent? element;

    [LuaBound] public string Package { get; set; } = "";

    /// <summary>The name of the component in its package.</summary>
    [LuaBound] public string ComponentName { get; set; } = "";

    /// <summary>Made when it is first asked for; nothing when the package does not hold it.</summary>
    [LuaBound] public UIComponent? Element => element ??= UIPackage.Create(Package, ComponentName) as UIComponent;

    internal static void Reset() => Running.Clear();

    /// <param name="view">From the world to the picture.</param>
    /// <param name="mask">The layers that are seen.</param>
    internal static void DrawAll(in Matrix4x4 view, int mask)
    {
        foreach (var panel in Running)
        {
            if ((mask >> panel.Object.Layer & 1) != 0 && panel.element is { IsDisposed: false } element)
                Draw(element, panel.Transform.ToWorldMatrix * view);
        }
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnFirstFrame() => _ = Element;

    protected override void OnDisabled() => Running.Remove(this);

    protected override void OnDestroyed() => element?.Dispose();

    static void Draw(UIElement element, in Matrix4x4 view)
    {
        // text is drawn in the pixels of the window, so that the panel shares the glyphs of all others
        float scale = Stage.Current.Root.ContentScale;
        Quads.Clear();
        element.Draw(Quads, new DrawState(Vector2.Zero, new Vector2(scale), 1, Everywhere, null));
        var corner = element.Pivot * element.Size;
        var toObject = Matrix4x4.CreateScale(1 / scale, -1 / scale, 1) * Matrix4x4.CreateTranslation(-corner.X, corner.Y, 0);
        App.Form.Painter.Draw(Quads.Quads, Quads.Runs, toObject * view, inScene: true);
    }

    static Rect Everywhere => new(-1e6f, -1e6f, 2e6f, 2e6f);
}
