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

/// <summary>Something that a <see cref="Canvas"/> draws in the <see cref="RectArea"/> beside it.</summary>
public abstract class CanvasItem : Component
{
    readonly QuadStream quads = new();
    RectArea? area;

    public RectArea Area => area ??= Object.GetOrAdd<RectArea>();

    internal void Draw(IQuadPainter painter, in Matrix4x4 toClip, RectArea? mask)
    {
        float scale = Stage.Current.PaintScale;
        quads.Clear();
        Fill(quads, new DrawState(Vector2.Zero, new Vector2(scale), 1, new Rect(-1e6f, -1e6f, 2e6f, 2e6f), null));
        // quads are counted from the top left corner, y down, in painted pixels
        var corner = new Vector3(-Area.Pivot.X * Area.Size.X, (1 - Area.Pivot.Y) * Area.Size.Y, 0);
        var toWorld = Matrix4x4.CreateScale(1 / scale, -1 / scale, 1) * Matrix4x4.CreateTranslation(corner) * Transform.ToWorldMatrix;
        painter.Draw(quads.Quads, quads.Runs, toWorld * toClip, mask == null ? null : toWorld * mask.ToUnit);
    }

    private protected abstract void Fill(QuadStream quads, in DrawState state);
}

/// <summary>Shows only what lies in its area of all that stands below its object.</summary>
[InContent]
public sealed class CanvasMask : Component
{
    RectArea? area;

    public RectArea Area => area ??= Object.GetOrAdd<RectArea>();
}

[InContent]
public sealed class CanvasPicture : CanvasItem
{
    /// <summary>Of a picture in an interface package, or nothing.</summary>
    public string Address = "";

    public Colour32 Colour = Colour32.White;

    UITexture? texture;
    string shown = "";

    private protected override void Fill(QuadStream quads, in DrawState state)
    {
        if (shown != Address)
            (texture, shown) = (Address == "" ? null : Packages.Texture(Address), Address);
        texture?.Draw(quads, state, new Rect(0, 0, Area.Size.X, Area.Size.Y), Colour);
    }
}

[InContent]
public sealed class CanvasText : CanvasItem
{
    public string Text = "";
    public float FontSize = 22, LineGap = 4;
    public bool Bold;
    public TextAlign Align;
    public Colour32 Colour = Colour32.White;

    readonly UIText text = new() { Middle = true };

    protected override void OnDestroyed() => text.Dispose();

    private protected override void Fill(QuadStream quads, in DrawState state)
    {
        var format = text.Format;
        if (format.Size != FontSize || format.LineGap != LineGap || format.Bold != Bold || format.Align != Align || format.Colour != Colour)
            text.Format = format with { Size = FontSize, LineGap = LineGap, Bold = Bold, Align = Align, Colour = Colour };
        (text.Text, text.Size) = (Text, Area.Size);
        text.Draw(quads, state);
    }
}

/// <summary>Calls marked operations of another object's components.</summary>
[InContent]
public sealed class CanvasButton : Component
{
    RectArea? area;

    public bool Interactable = true;

    /// <summary>Whose operations the others name; empty ones are left out.</summary>
    public SceneObject? Target;

    public string OnPress = "", OnDrag = "", OnRelease = "", OnClick = "";

    public RectArea Area => area ??= Object.GetOrAdd<RectArea>();

    internal void Press() => Call(OnPress);

    internal void Drag() => Call(OnDrag);

    internal void Release(bool isClick)
    {
        Call(OnRelease);
        if (isClick && Interactable)
            Call(OnClick);
    }

    void Call(string operation)
    {
        if (operation != "" && Target.IsAlive())
            Target.Send(operation);
    }
}

/// <summary>The rectangle of something on a <see cref="Canvas"/>. The object's place is that of its pivot; y goes up.</summary>
[InContent]
public sealed class RectArea : Component
{
    public Vector2 Size = new(100);

    /// <summary>(0, 0) is the bottom left corner, (1, 1) the top right one.</summary>
    public Vector2 Pivot = new(0.5f);

    public bool Contains(Vector2 place)
    {
        var inside = Vector3.Transform(new Vector3(place, 0), ToUnit);
        return inside.X is >= 0 and <= 1 && inside.Y is >= 0 and <= 1;
    }

    /// <summary>From the world to 0..1 from the bottom left to the top right corner.</summary>
    internal Matrix4x4 ToUnit
    {
        get
        {
            var corner = new Vector3(-Pivot * Size, 0);
            var toWorld = Matrix4x4.CreateScale(Size.X, Size.Y, 1) * Matrix4x4.CreateTranslation(corner) * Transform.ToWorldMatrix;
            return Matrix4x4.Invert(toWorld, out var toUnit) ? toUnit : default;
        }
    }
}
