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
    public bool RelativeSize { get; set; }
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

    public Colour[] AxisColours { get; set; } = [new(1, 0, 0, 0.5f), new(0, 1, 0, 0.5f), new(0, 0, 1, 0.5f)];
    public Colour[] RenderColours { get; set; } = [new(0.5f, 0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f, 0.5f)];

    public Vector3 ToGrid(Vector3 world) =>
        Vector3.Transform(world - Transform.Position, Quaternion.Conjugate(Transform.Rotation)) / Spacing;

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
