namespace Engine;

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
