namespace Engine;

/// <summary>What a routine yields to go on when the frame has been drawn. One object serves everybody.</summary>
public sealed class WaitForFrameEnd
{
    public static readonly WaitForFrameEnd Instance = new();
}
