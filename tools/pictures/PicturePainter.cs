namespace Tools;

/// <summary>What a ".painting" file makes: one line, a painter with its settings.</summary>
abstract class PicturePainter
{
    public abstract byte[] Paint();
}
