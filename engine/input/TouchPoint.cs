namespace Engine;

/// <summary>A finger on the screen, in pixels from the bottom left.</summary>
/// <param name="Moved">How far it went in this frame.</param>
public readonly record struct TouchPoint(int Id, Vector2 Position, TouchPhase Phase, Vector2 Moved)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}
