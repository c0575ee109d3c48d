using System.Runtime.InteropServices;

namespace Engine;

// Events of the window become what the game asks for: pointer, fingers, keys.

/// <summary>Turns the window's events into the state of pointer, fingers and keys.</summary>
static class InputEvents
{
    const int LeftButton = 1, None = -1;

    /// <summary>The finger that moves the pointer.</summary>
    static int leading = None;

    /// <summary>Notches of the wheel in this frame, forward positive.</summary>
    public static float Wheel { get; private set; }

    public static void BeginFrame()
    {
        (Pointer.Down, Pointer.Up, Wheel) = (false, false, 0);
        Touches.BeginFrame();
        Keys.BeginFrame();
    }

    /// <summary>
    /// Whether this is for the next frame, with all behind it: whoever looks once a frame must see a press before its release,
    /// and the pointer where either happened.
    /// </summary>
    public static bool MustWait(in WindowEvent next) => next.Kind switch
    {
        WindowEventKind.PointerDown => IsFinger(next) && Pointer.Up,
        WindowEventKind.PointerUp => IsFinger(next) && Pointer.Down,
        WindowEventKind.PointerMove => Pointer.Down || Pointer.Up,
        WindowEventKind.Pause => Pointer.Down,
        WindowEventKind.TouchBegin => Touches.PhaseOf(FingerOf(next)) is TouchPhase.Ended or TouchPhase.Cancelled,
        WindowEventKind.TouchEnd or WindowEventKind.TouchCancel => Touches.PhaseOf(FingerOf(next)) == TouchPhase.Began,
        _ => false,
    };

    public static void Handle(in WindowEvent happened)
    {
        var position = happened.Position with { Y = App.Form.Window.Height - happened.Position.Y };
        switch (happened.Kind)
        {
            case WindowEventKind.PointerMove:
                Pointer.Position = position;
                Touches.Change(Touches.Mouse, position, TouchPhase.Moved);
                break;
            case WindowEventKind.PointerDown when IsFinger(happened):
                Press(Touches.Mouse, position);
                Touches.Begin(Touches.Mouse, position);
                break;
            case WindowEventKind.PointerUp when IsFinger(happened):
                Release(Touches.Mouse, position);
                Touches.Change(Touches.Mouse, position, TouchPhase.Ended);
                break;
            case WindowEventKind.Wheel:
                Wheel += happened.Number;
                break;
            case WindowEventKind.TouchBegin:
                Press(FingerOf(happened), position);
                Touches.Begin(FingerOf(happened), position);
                break;
            case WindowEventKind.TouchMove:
                if (leading == FingerOf(happened))
                    Pointer.Position = position;
                Touches.Change(FingerOf(happened), position, TouchPhase.Moved);
                break;
            case WindowEventKind.TouchEnd or WindowEventKind.TouchCancel:
                Release(FingerOf(happened), position);
                Touches.Change(FingerOf(happened), position,
                    happened.Kind == WindowEventKind.TouchEnd ? TouchPhase.Ended : TouchPhase.Cancelled);
                break;
            case WindowEventKind.Key:
                Keys.Press(happened.Text);
                break;
        }
    }

    public static void Reset()
    {
        BeginFrame();
        Touches.Reset();
        (Pointer.Position, Pointer.Held, leading) = (default, false, None);
    }

    /// <summary>The number of a finger beside the mouse, which is a finger too.</summary>
    public static int FingerOf(in WindowEvent touch) => (int)touch.Number + 1;

    public static WindowEvent Cancel(in TouchPoint finger) =>
        new(WindowEventKind.TouchCancel, finger.Position with { Y = App.Form.Window.Height - finger.Position.Y }, finger.Id - 1);

    public static bool IsFinger(in WindowEvent button) => button.Number == LeftButton;

    static void Press(int finger, Vector2 position)
    {
        if (!Pointer.Held && !Pointer.Up)
            (leading, Pointer.Position, Pointer.Down, Pointer.Held) = (finger, position, true, true);
    }

    static void Release(int finger, Vector2 position)
    {
        if (leading == finger)
            (leading, Pointer.Position, Pointer.Up, Pointer.Held) = (None, position, true, false);
    }
}

/// <summary>The mouse with its left button, or the first finger. A press and its release never fall into one frame.</summary>
public static class Pointer
{
    /// <summary>Pixels from the bottom left of the screen.</summary>
    public static Vector2 Position { get; internal set; }

    /// <summary>Pressed in this frame.</summary>
    public static bool Down { get; internal set; }

    public static bool Held { get; internal set; }

    /// <summary>Released in this frame.</summary>
    public static bool Up { get; internal set; }
}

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

/// <summary>Keys that were pressed in this frame, by the window's names for them, such as "F12".</summary>
public static class Keys
{
    static readonly List<string> Pressed = [];

    public static bool Down(string key) => Pressed.Contains(key);

    internal static void BeginFrame() => Pressed.Clear();

    internal static void Press(string key) => Pressed.Add(key);
}
