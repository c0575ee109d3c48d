using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The fingers on the screen, in the order they came. On a phone the mouse counts as the first one.</summary>
public static class Touches
{
    internal const int Mouse = 0;

    static readonly List<TouchPoint> Points = [];

    public static ReadOnlySpan<TouchPoint> All => App.Options.IsPhone || !HasMouse ? Fingers : Fingers[1..];

    /// <summary>With the pressed mouse among them, as gestures take it.</summary>
    internal static ReadOnlySpan<TouchPoint> Fingers => CollectionsMarshal.AsSpan(Points);

    static bool HasMouse => Points.Count > 0 && Points[0].Id == Mouse;

    internal static void BeginFrame()
    {
        Points.RemoveAll(static point => point.IsOver);
        foreach (ref var point in CollectionsMarshal.AsSpan(Points))
            point = point with { Phase = TouchPhase.Stationary, Moved = default };
    }

    internal static void Begin(int id, Vector2 position) =>
        Points.Insert(id == Mouse ? 0 : Points.Count, new TouchPoint(id, position, TouchPhase.Began, default));

    internal static void Change(int id, Vector2 position, TouchPhase phase)
    {
        int index = Points.FindIndex(point => point.Id == id);
        if (index < 0)
            return;
        var point = Points[index];
        // a finger that came in this frame stays new, however much it moves
        bool isNew = phase == TouchPhase.Moved && point.Phase == TouchPhase.Began;
        Points[index] = new TouchPoint(id, position, isNew ? point.Phase : phase, point.Moved + position - point.Position);
    }

    internal static TouchPhase? PhaseOf(int id)
    {
        foreach (var point in Points)
        {
            if (point.Id == id)
                return point.Phase;
        }
        return null;
    }

    internal static void Reset() => Points.Clear();
}

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, in pixels from the bottom left.</summary>
/// <param name="Moved">How far it went in this frame.</param>
public readonly record struct TouchPoint(int Id, Vector2 Position, TouchPhase Phase, Vector2 Moved)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}
