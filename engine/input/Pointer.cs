namespace Engine;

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
