namespace Engine;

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
