namespace Engine.Headless;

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
