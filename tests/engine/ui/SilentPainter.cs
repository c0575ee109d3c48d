using System.Numerics;

namespace Tests.UI;

/// <summary>Draws nothing, but remembers the quads of the last frame.</summary>
public sealed class SilentPainter : IQuadPainter
{
    int textures, count;
    Quad[] quads = [];

    public ReadOnlySpan<Quad> Quads => quads.AsSpan(0, count);
    public int Runs { get; private set; }

    public int AddTexture(int width, int height) => ++textures;

    public void SetPixels(int texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels) =>
        Assert.Equal(width * height, pixels.Length);

    public void RemoveTexture(int texture) { }

    public void Draw(ReadOnlySpan<Quad> quads, ReadOnlySpan<QuadRun> runs, Vector2 screen)
    {
        if (this.quads.Length < quads.Length)
            this.quads = new Quad[quads.Length * 2];
        quads.CopyTo(this.quads);
        (count, Runs) = (quads.Length, runs.Length);
    }
}
