namespace Engine;

/// <summary>What a routine yields to go on after some game time; with 0 on a later frame too.</summary>
public sealed class WaitSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}
