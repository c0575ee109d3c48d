using Engine.UI;

namespace Engine.Headless;

sealed class HeadlessPainter : IPainter
{
    int textures;

    public bool Draws => false;
    public bool IsSoftware => true;
    public string CardMaker => "";
    public string CardName => "";

    public int AddTexture(int width, int height) => ++textures;

    public void SetPixels(int texture, int x, int y, int width, int height, ReadOnlySpan<Colour32> pixels) { }

    public void RemoveTexture(int texture) { }

    public void Draw(ReadOnlySpan<Quad> quads, ReadOnlySpan<QuadRun> runs, in Matrix4x4 toClip, Matrix4x4? toMask) { }

    public void BeginFrame(bool isHidden) { }


    void IPainter.Draw(ScenePicture picture) { }

    public void Copy(Texture source, RenderTexture? target, Material? material) { }

    public int NumberOf(RenderTexture texture) => 0;

    /// <summary>The window is black.</summary>
    public void ReadScreen(int x, int y, int width, int height, Span<Colour32> pixels) => pixels.Fill(Colour32.Black);

    public void Release(EngineObject asset) { }

    public void Dispose() { }
}
