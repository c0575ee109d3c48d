namespace Engine.UI;

/// <summary>
/// A second, small interface for things that turn, such as the pages of a book. It lies over the scene and below all panels.
/// World units below it are pixels from the bottom left; its own middle is that of the screen. Siblings are drawn in order.
/// </summary>
[InContent]
public sealed class Canvas : Component
{
    static readonly List<Canvas> Running = [];

    CanvasButton? pressed;

    /// <summary>What it was made for; it is scaled to fit into the window.</summary>
    public Vector2 DesignSize = new(1334, 750);

    public float ScaleFactor => Transform.LocalScale.X;

    internal static void Reset() => Running.Clear();

    internal static void DrawAll(IQuadPainter painter, Vector2 screen)
    {
        var toClip = Matrix4x4.CreateOrthographicOffCenter(0, screen.X, 0, screen.Y, -1, 1);
        foreach (var canvas in Running)
            Draw(canvas.Transform, painter, toClip, null);
    }

    protected override void OnEnabled()
    {
        Running.Add(this);
        Fit();
    }

    protected override void OnDisabled() => Running.Remove(this);

    protected override void OnFrame()
    {
        Fit();
        if (Pointer.Down && !Stage.Current.IsTouchOnUI)
        {
            pressed = Find(Transform, Pointer.Position);
            pressed?.Press();
        }
        else if (Pointer.Held && pressed.IsAlive())
        {
            pressed.Drag();
        }
        if (!Pointer.Up || pressed == null)
            return;
        var released = pressed;
        pressed = null;
        if (released.IsAlive())
            released.Release(Find(Transform, Pointer.Position) == released);
    }

    void Fit()
    {
        var screen = new Vector2(App.Form.Window.Width, App.Form.Window.Height);
        Transform.Position = new Vector3(screen / 2, 0);
        Transform.LocalScale = new Vector3(MathF.Min(screen.X / DesignSize.X, screen.Y / DesignSize.Y));
    }

    static void Draw(Transform at, IQuadPainter painter, in Matrix4x4 toClip, RectArea? mask)
    {
        for (int i = 0; i < at.ChildCount; i++)
        {
            var child = at.Child(i);
            if (!child.Object.Active)
                continue;
            foreach (var component in child.Object.Components)
            {
                if (component is CanvasItem { Enabled: true } item)
                    item.Draw(painter, toClip, mask);
            }
            Draw(child, painter, toClip, child.Object.Get<CanvasMask>() is { Enabled: true } own ? own.Area : mask);
        }
    }

    /// <summary>The topmost button at a place.</summary>
    static CanvasButton? Find(Transform at, Vector2 place)
    {
        for (int i = at.ChildCount - 1; i >= 0; i--)
        {
            var child = at.Child(i);
            if (!child.Object.Active || child.Object.Get<CanvasMask>() is { } mask && !mask.Area.Contains(place))
                continue;
            if (Find(child, place) is { } found)
                return found;
            if (child.Object.Get<CanvasButton>() is { Interactable: true } button && button.Area.Contains(place))
                return button;
        }
        return null;
    }
}
