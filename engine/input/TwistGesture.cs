namespace Engine;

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
