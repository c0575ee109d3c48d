namespace Tools;

/// <summary>Sounds once and fades.</summary>
sealed class Sound : SoundPiece
{
    public override bool Loops => false;
}
