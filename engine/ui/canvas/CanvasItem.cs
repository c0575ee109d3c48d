namespace Engine.UI;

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
