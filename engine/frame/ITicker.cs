namespace Engine;

/// <summary>Says when the next frame begins.</summary>
public interface ITicker
{
    /// <summary>Whether every frame counts for exactly 1/30 s, so that runs can be repeated.</summary>
    bool IsFixed { get; }

    /// <summary>Waits for the next frame and gives the seconds since the last one.</summary>
    double Next(int frameRate);
}
