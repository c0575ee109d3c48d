using Engine.UI;

namespace Engine.Headless;

sealed class HeadlessPainter : IPainter
{
    int textures;

    public int AddTexture(int width, int height) => ++textures;

    public void SetPixels(int texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels) { }

    public void RemoveTexture(int texture) { }

    public void Draw(ReadOnlySpan<Quad> quads, ReadOnlySpan<QuadRun> runs, in Matrix4x4 toClip, bool inScene) { }

    public void Dispose() { }
}
