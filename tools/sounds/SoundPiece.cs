namespace Tools;

/// <summary>
/// The first line of a ".sound" file: <c>music beat=0.75 key=294</c> or <c>sound …</c>. Below it stand phrases and the voices
/// that play them:
/// <code>
/// phrase a "5 6 1' - | 3 (2 1) 0 -"     # steps of the scale; ' and , are octaves, - holds on, 0 rests, ( ) share a step
/// voice flute step=1 play="a a b"
/// </code>
/// </summary>
abstract class SoundPiece
{
    /// <summary>Seconds.</summary>
    public float Beat { get; set; } = 0.5f;

    /// <summary>The pitch of the first step of the scale, in Hertz.</summary>
    public float Key { get; set; } = 261.6f;

    /// <summary>How much of the room is heard.</summary>
    public float Room { get; set; } = 0.25f;

    /// <summary>The loudest moment, of 1.</summary>
    public float Peak { get; set; } = 0.7f;

    /// <summary>Whether the end leads into the beginning, so what still rings at the end is heard there.</summary>
    public abstract bool Loops { get; }
}
