namespace Tools;

/// <summary>A voice of a piece: what it sounds like, and what it plays.</summary>
abstract class Instrument
{
    /// <summary>Names of phrases, one after the other. "0" and a number of steps is a rest: "a 0:16 b".</summary>
    public string Play { get; set; } = "";

    /// <summary>Beats for each step of a phrase.</summary>
    public float Step { get; set; } = 1;

    public float Volume { get; set; } = 0.5f;

    /// <summary>−1 is left, 1 is right.</summary>
    public float Pan { get; set; }

    /// <summary>Octaves up or down.</summary>
    public int Octave { get; set; }

    /// <summary>Seconds for which a note rings on after it has ended.</summary>
    public abstract float Tail { get; }

    /// <summary>Fills in the samples of one note, as loud as 1 at most.</summary>
    /// <param name="length">Seconds until it ends; after that it rings out.</param>
    public abstract void Sound(Span<float> samples, float pitch, float length, Random random);
}
