namespace Engine;

/// <summary>What the player sees and touches. Sizes and positions are pixels.</summary>
public interface IWindow : IDisposable
{
    int Width { get; }
    int Height { get; }

    /// <summary>Nobody sees the window, so nothing needs to be drawn. Whoever knows better than the system can say so.</summary>
    bool IsHidden { get; set; }

    /// <summary>Adds what has happened since the last call, in order, positions from the top left.</summary>
    void ReadEvents(List<WindowEvent> events);

    /// <summary>Shows the finished picture.</summary>
    void Swap();

    /// <summary>Keys give text from now on, with the input method at this place; nothing ends it.</summary>
    void SetTextInput(Rect? place);

    string Clipboard { get; set; }

    void KeepScreenOn(bool on);

    /// <summary>What stands for the window in the system's lists.</summary>
    void SetIcon(UI.UITexture picture);

    void OpenAddress(string address);
}
