using Engine.UI;

namespace Engine.Headless;

/// <summary>Everything but pictures and sound: state is kept, time is counted in frames.</summary>
static class HeadlessForm
{
    public static Form Make(EngineOptions options) => new(
        new HeadlessWindow(options.Width, options.Height), new HeadlessPainter(), new HeadlessSpeaker(), new FixedTicker(), new QueuedWorkers());
}

/// <summary>A window in memory. Tests press and type by adding events.</summary>
public sealed class HeadlessWindow(int width, int height) : IWindow
{
    readonly List<WindowEvent> waiting = [];

    public int Width { get; private set; } = width;
    public int Height { get; private set; } = height;
    public bool IsHidden { get; set; }
    public string Clipboard { get; set; } = "";
    public Rect? TextPlace { get; private set; }
    public bool IsKeptOn { get; private set; }
    public string? OpenedAddress { get; private set; }

    public void Add(WindowEvent happened) => waiting.Add(happened);

    public void Resize(int width, int height) => (Width, Height) = (width, height);

    public void ReadEvents(List<WindowEvent> events)
    {
        events.AddRange(waiting);
        waiting.Clear();
    }

    public void Swap() { }

    public void SetTextInput(Rect? place) => TextPlace = place;

    public void KeepScreenOn(bool on) => IsKeptOn = on;

    public void SetIcon(UI.UITexture picture) { }

    public void OpenAddress(string address) => OpenedAddress = address;

    public void Dispose() { }
}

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

sealed class HeadlessSpeaker : ISpeaker
{
    public IVoice? Open(int channels, int rate) => null;

    public void Step() { }

    public void Dispose() { }
}
