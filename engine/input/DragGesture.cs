namespace Engine;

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
