namespace Engine;

/// <summary>
/// Finds out what the fingers mean. Gestures live on one kept object, <see cref="Service"/>, and look at the fingers once a
/// frame, after the interface has had its touches.
/// </summary>
public abstract class Gesture : Component
{
    static readonly List<Gesture> Running = [];
    static SceneObject? service;

    /// <summary>The object "Gestures".</summary>
    public static SceneObject Service
    {
        get
        {
            if (!service.IsAlive())
            {
                service = new SceneObject("Gestures");
                service.KeepAcrossScenes();
            }
            return service;
        }
    }

    public GestureState State { get; private protected set; } = GestureState.Ended;

    /// <summary>How many fingers take part.</summary>
    public int FingerCount { get; private protected set; }

    private protected bool IsUnderWay => State < GestureState.Ended;

    internal static void ReadAll()
    {
        for (int i = 0; i < Running.Count; i++)
            Running[i].Read(Touches.Fingers);
    }

    internal static void Reset()
    {
        Running.Clear();
        service = null;
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    private protected void Tell<T>(GestureState state, Action<T>? changed) where T : Gesture
    {
        State = state;
        foreach (var handler in Delegate.EnumerateInvocationList(changed))
            Guard.Run("A handler of a gesture failed", handler, (T)this);
    }

    private protected abstract void Read(ReadOnlySpan<TouchPoint> fingers);

    private protected static int CountDown(ReadOnlySpan<TouchPoint> fingers)
    {
        int count = 0;
        foreach (var finger in fingers)
            count += finger.IsOver ? 0 : 1;
        return count;
    }
}

/// <summary>Ready at the press, started once it is sure what is meant; ended or failed when the fingers leave.</summary>
public enum GestureState { Ready, Started, Moving, Ended, Failed }

/// <summary>Fingers that move together. A finger that comes or goes ends the drag, and the remaining ones begin another.</summary>
public sealed class DragGesture : Gesture
{
    /// <summary>Pixels that make a press a drag.</summary>
    const float Threshold = 5;

    Vector2 start;

    /// <summary>The middle of the fingers, in pixels from the bottom left.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>Pixels in this frame. Also at the end: in a long frame a hand goes far before it lets go.</summary>
    public Vector2 Moved { get; private set; }

    /// <summary>Hands over the gesture whenever its state changes or it has moved.</summary>
    public event Action<DragGesture>? Changed;

    private protected override void Read(ReadOnlySpan<TouchPoint> fingers)
    {
        Moved = default;
        int count = CountDown(fingers);
        if (IsUnderWay && count != FingerCount)
        {
            bool cancelled = false;
            foreach (var finger in fingers)
                cancelled |= finger.Phase == TouchPhase.Cancelled;
            if (count == 0 && FingerCount == 1 && !cancelled)
                (Moved, Position) = (fingers[0].Position - Position, fingers[0].Position);
            bool isDrag = State != GestureState.Ready || Vector2.Distance(start, Position) >= Threshold;
            Tell(isDrag && !cancelled ? GestureState.Ended : GestureState.Failed, Changed);
        }
        if (count == 0)
            return;

        var middle = Vector2.Zero;
        foreach (var finger in fingers)
            middle += finger.IsOver ? default : finger.Position / count;
        if (!IsUnderWay)
        {
            (FingerCount, Position, start) = (count, middle, middle);
            Tell(GestureState.Ready, Changed);
            return;
        }
        (Moved, Position) = (middle - Position, middle);
        if (State == GestureState.Ready)
        {
            if (Vector2.Distance(start, middle) >= Threshold)
                Tell(GestureState.Started, Changed);
        }
        else if (Moved != Vector2.Zero)
        {
            Tell(GestureState.Moving, Changed);
        }
    }
}

/// <summary>Two fingers that move apart or together, or the wheel of the mouse.</summary>
public sealed class PinchGesture : Gesture
{
    const float WheelNotch = 0.5f, Threshold = 0.1f;

    float gap;

    /// <summary>Centimetres that the fingers have moved apart since the last report.</summary>
    public float Change { get; private set; }

    /// <summary>Pixels from the bottom left; the second one is zero for the wheel.</summary>
    public Vector2 First { get; private set; }
    public Vector2 Second { get; private set; }

    public event Action<PinchGesture>? Changed;

    /// <summary>Counted as a phone's screen, which is some 15 cm wide, whatever the window.</summary>
    static float PixelsPerCentimetre => App.Form.Window.Width / 15f;

    private protected override void Read(ReadOnlySpan<TouchPoint> fingers)
    {
        Change = 0;
        if (CountDown(fingers) >= 2)
        {
            ReadFingers(fingers);
            return;
        }
        if (IsUnderWay)
            Tell(GestureState.Ended, Changed);
        if (InputEvents.Wheel == 0)
            return;
        (FingerCount, First, Second, Change) = (1, Pointer.Position, default, InputEvents.Wheel * WheelNotch);
        Tell(GestureState.Moving, Changed);
        Change = 0;
        Tell(GestureState.Ended, Changed);
    }

    void ReadFingers(ReadOnlySpan<TouchPoint> fingers)
    {
        (FingerCount, First, Second) = (0, default, default);
        foreach (var finger in fingers)
        {
            if (finger.IsOver)
                continue;
            if (FingerCount == 0)
                First = finger.Position;
            else if (FingerCount == 1)
                Second = finger.Position;
            FingerCount++;
        }
        float now = Vector2.Distance(First, Second) / PixelsPerCentimetre;
        if (!IsUnderWay)
        {
            gap = now;
            Tell(GestureState.Ready, Changed);
            return;
        }
        if (MathF.Abs(now - gap) < (State == GestureState.Ready ? Threshold : float.Epsilon))
            return;
        (Change, gap) = (now - gap, now);
        Tell(State == GestureState.Ready ? GestureState.Started : GestureState.Moving, Changed);
    }
}

/// <summary>Two fingers that turn around each other.</summary>
public sealed class TwistGesture : Gesture
{
    float direction;

    /// <summary>Degrees since the last report, against the clock.</summary>
    public float Angle { get; private set; }

    /// <summary>Degrees that must come together before it starts.</summary>
    public float LeastRotation { get; set; } = 1;

    /// <summary>One finger may rest while the other turns around it; otherwise both must move.</summary>
    public bool Pivot { get; set; }

    public event Action<TwistGesture>? Changed;

    private protected override void Read(ReadOnlySpan<TouchPoint> fingers)
    {
        Angle = 0;
        FingerCount = CountDown(fingers);
        if (FingerCount != 2 || fingers.Length != 2)
        {
            if (IsUnderWay)
                Tell(State == GestureState.Ready ? GestureState.Failed : GestureState.Ended, Changed);
            return;
        }
        var between = fingers[1].Position - fingers[0].Position;
        float now = MathF.Atan2(between.Y, between.X) * 180 / MathF.PI;
        if (!IsUnderWay)
        {
            direction = now;
            Tell(GestureState.Ready, Changed);
            return;
        }
        bool turns = Pivot || fingers[0].Moved != Vector2.Zero && fingers[1].Moved != Vector2.Zero;
        float turned = MathF.IEEERemainder(now - direction, 360);
        if (!turns || turned == 0 || State == GestureState.Ready && MathF.Abs(turned) < LeastRotation)
            return;
        (Angle, direction) = (turned, now);
        Tell(State == GestureState.Ready ? GestureState.Started : GestureState.Moving, Changed);
    }
}
