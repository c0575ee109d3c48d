namespace Tools;

/// <summary>Goes round and round.</summary>
sealed class Music : SoundPiece
{
    public override bool Loops => true;
}
