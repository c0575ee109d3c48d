using Engine.Lua;

namespace Engine;

/// <summary>
/// Cells laid over the ground. Grid coordinates are places in the object's frame (position and rotation, not scale), counted
/// in cells; they follow the object at once when it moves.
/// </summary>
[InContent, LuaBound]
public class RectGrid : Component
{
    internal static readonly List<RectGrid> All = [];

    /// <summary>Size of a cell in world units.</summary>
    public Vector3 Spacing { get; set; } = Vector3.One;

    /// <summary>Two opposite corners of what is drawn: in cells with <see cref="RelativeSize"/>, else in world units.</summary>
    public Vector3 From { get; set; } = new(-5, -5, -5);

    public Vector3 To { get; set; } = new(5, 5, 5);
    /// <summary>From and To count cells.</summary>
    public bool RelativeSize { get; set; }
    /// <summary>Kept for content.</summary>
    public bool CustomRange { get; set; }

    /// <summary>The lines are drawn with this on and <see cref="Hide"/> off.</summary>
    public bool Render { get; set; } = true;

    public bool Hide { get; set; }

    /// <summary>In pixels, as seen from the usual distance.</summary>
    public int LineWidth { get; set; } = 1;

    /// <summary>Whether the lines have <see cref="RenderColours"/> and not <see cref="AxisColours"/>.</summary>
    public bool SeparateColours { get; set; }

    /// <summary>For x, y and z: whether the lines along it are left out.</summary>
    public bool[] HideAxis { get; set; } = [false, false, false];

    /// <summary>Of the lines along x, y and z.</summary>
    public Colour[] AxisColours { get; set; } = [new(1, 0, 0, 0.5f), new(0, 1, 0, 0.5f), new(0, 0, 1, 0.5f)];
    public Colour[] RenderColours { get; set; } = [new(0.5f, 0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f, 0.5f)];

    /// <summary>From world units to cells.</summary>
    public Vector3 ToGrid(Vector3 world) =>
        Vector3.Transform(world - Transform.Position, Quaternion.Conjugate(Transform.Rotation)) / Spacing;

    /// <summary>From cells to world units.</summary>
    public Vector3 ToWorld(Vector3 grid) => Transform.Position + Vector3.Transform(grid * Spacing, Transform.Rotation);

    /// <summary>Moves something to the middle of the cell it stands in and leaves its height.</summary>
    /// <param name="turn">Gives it the rotation of the grid too.</param>
    public void Align(Transform thing, bool turn)
    {
        var place = ToGrid(thing.Position);
        thing.Position = ToWorld(new Vector3(MathF.Floor(place.X) + 0.5f, place.Y, MathF.Floor(place.Z) + 0.5f));
        if (turn)
            thing.Rotation = Transform.Rotation;
    }

    protected override void OnEnabled() => All.Add(this);

    protected override void OnDisabled() => All.Remove(this);
}

/// <summary>The lines of one grid: flat strips below its object, made again when its settings change.</summary>
sealed class GridView(RectGrid grid)
{
    /// <summary>How wide a pixel is on the ground, as seen from the usual distance.</summary>
    const float PixelSize = 0.05f;

    readonly record struct Settings(Vector3 Spacing, Vector3 From, Vector3 To, int Width, bool HidesX, bool HidesZ, Colour X, Colour Z);

    readonly MeshView view = new SceneObject("GridLines", grid.Transform).Add<MeshView>();
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];
    Settings drawn;

    public void Show(bool on)
    {
        if (!view.IsAlive())
            return;
        view.Enabled = on;
        var (from, to) = grid.RelativeSize ? (grid.From * grid.Spacing, grid.To * grid.Spacing) : (grid.From, grid.To);
        var colours = grid.SeparateColours ? grid.RenderColours : grid.AxisColours;
        var wanted = new Settings(Vector3.Max(grid.Spacing, new Vector3(0.1f)), Vector3.Min(from, to), Vector3.Max(from, to),
            grid.LineWidth, grid.HideAxis[0], grid.HideAxis[2], colours[0], colours[2]);
        if (on && wanted != drawn)
            Draw(drawn = wanted);
    }

    public void Remove() => view.OrNull()?.Object.DestroyNow();

    void Draw(Settings wanted)
    {
        vertices.Clear();
        indices.Clear();
        var (from, size) = (wanted.From, wanted.To - wanted.From);
        var half = new Vector3(wanted.Width * PixelSize / 2);
        for (float z = 0; z <= size.Z + 0.001f && !wanted.HidesX; z += wanted.Spacing.Z)
            AddStrip(from + new Vector3(0, 0, z), new Vector3(size.X, 0, 0), half with { X = 0, Y = 0 });
        int first = indices.Count;
        for (float x = 0; x <= size.X + 0.001f && !wanted.HidesZ; x += wanted.Spacing.X)
            AddStrip(from + new Vector3(x, 0, 0), new Vector3(0, 0, size.Z), half with { Y = 0, Z = 0 });
        view.Mesh?.DestroyNow();
        view.Mesh = new Mesh("GridLines", [.. vertices], [.. indices], [new MeshPart(0, first), new MeshPart(first, indices.Count - first)]);
        view.CastsShadow = false;
        var shader = Shader.BuiltIn("Grid/Lines", ShaderProgram.Effect, Shader.ClearQueue, Blending.Mix);
        view.Originals = [new Material(shader) { Colour = wanted.X }, new Material(shader) { Colour = wanted.Z }];
    }

    /// <summary>Seen from both sides.</summary>
    void AddStrip(Vector3 from, Vector3 along, Vector3 half)
    {
        int first = vertices.Count;
        foreach (var corner in new[] { from - half, from + half, from + along + half, from + along - half })
            vertices.Add(new Vertex(corner, Vector3.UnitY, default, new Colour32(255, 255, 255, 0)));
        foreach (int corner in new[] { 0, 1, 2, 0, 2, 3, 2, 1, 0, 3, 2, 0 })
            indices.Add(first + corner);
    }
}

/// <summary>On a camera: shows the lines of every grid that wants to be seen.</summary>
[InContent]
public sealed class GridLines : Component
{
    readonly Dictionary<RectGrid, GridView> views = [];

    protected override void OnLateFrame()
    {
        foreach (var grid in RectGrid.All)
        {
            bool isSeen = grid.Render && !grid.Hide;
            if (!views.TryGetValue(grid, out var view) && isSeen)
                views[grid] = view = new GridView(grid);
            view?.Show(isSeen);
        }
    }

    protected override void OnDisabled()
    {
        foreach (var view in views.Values)
            view.Remove();
        views.Clear();
    }
}
