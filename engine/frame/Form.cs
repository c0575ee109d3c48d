using Engine.UI;
using SDL;

namespace Engine;

// What the engine needs of the outside, in the form that is chosen at the start: window, pictures, sound, time, helpers.

/// <summary>The way the program runs: in a window, drawing without a display, or without drawing. Chosen once, at the start.</summary>
public sealed record Form(IWindow Window, IPainter Painter, ISpeaker Speaker, ITicker Ticker, IWorkers Workers);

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

public enum WindowEventKind
{
    Quit, Focus, NoFocus, Pause, Resume,
    PointerMove, PointerDown, PointerUp, Wheel,
    TouchBegin, TouchMove, TouchEnd, TouchCancel,
    Key, Text, Composition,
}

/// <summary>Something that happened to the window.</summary>
/// <param name="Position">Pixels from the top left.</param>
/// <param name="Number">Finger of a touch, counted from 0; button of the pointer, 1 being the left one; notches of the wheel, forward
/// positive; or the caret within a composition, in characters.</param>
/// <param name="Text">What was typed, or the name of a key such as "Left", "Backspace" or "F12".</param>
public readonly record struct WindowEvent(
    WindowEventKind Kind, Vector2 Position = default, float Number = 0, string Text = "", bool Shift = false, bool Control = false);

/// <summary>The graphics card, or nothing where nobody looks.</summary>
public interface IPainter : IQuadPainter, IDisposable
{
    /// <summary>False where nothing is drawn: nobody needs to work out what there is to see.</summary>
    bool Draws { get; }

    /// <summary>Without a graphics card the processor draws, and costly things are left out.</summary>
    bool IsSoftware { get; }

    string CardMaker { get; }
    string CardName { get; }

    /// <summary>Begins with a black window.</summary>
    /// <param name="isHidden">The interface covers the scene: nobody sees a stall while it is made ready.</param>
    void BeginFrame(bool isHidden);

    /// <summary>Draws what a camera sees.</summary>
    internal void Draw(ScenePicture picture);

    /// <summary>Draws a whole picture into another, or into the window.</summary>
    void Copy(Texture source, RenderTexture? target, Material? material);

    /// <summary>The number under which quads show a picture that is drawn into.</summary>
    int NumberOf(RenderTexture texture);

    /// <summary>Reads finished pixels of the window, counted from the bottom left, row 0 at the bottom. Outside the window they stay as they are.</summary>
    void ReadScreen(int x, int y, int width, int height, Span<Colour32> pixels);

    /// <summary>Frees what was kept for a texture or a mesh; if it is drawn again, it is made again.</summary>
    void Release(EngineObject asset);
}

/// <summary>The sound device, or nothing where nobody listens.</summary>
public interface ISpeaker : IDisposable
{
    /// <summary>A stream of 16-bit samples to the device; nothing when there is none.</summary>
    IVoice? Open(int channels, int rate);

    /// <summary>Once a frame.</summary>
    void Step();
}

/// <summary>One stream of sound. Its owner keeps some time of it queued; disposing of it lets it fade quickly.</summary>
public interface IVoice : IDisposable
{
    /// <summary>From 0 to 1.</summary>
    float Volume { set; }

    /// <summary>Seconds that were put in and have not been heard yet.</summary>
    float Queued { get; }

    void Put(ReadOnlySpan<short> samples);
}

/// <summary>Says when the next frame begins.</summary>
public interface ITicker
{
    /// <summary>Whether every frame counts for exactly 1/30 s, so that runs can be repeated.</summary>
    bool IsFixed { get; }

    /// <summary>Waits for the next frame and gives the seconds since the last one.</summary>
    double Next(int frameRate);
}

/// <summary>
/// Every frame counts for exactly 1/30 s and comes as soon as the last one is done. Only an answer from outside is waited
/// for: until something arrives, or 1/30 s of real time.
/// </summary>
sealed class FixedTicker : ITicker
{
    const double Length = 1 / 30.0;

    public bool IsFixed => true;

    public double Next(int frameRate)
    {
        if (App.WaitingOutside > 0)
            App.WaitForArrival(TimeSpan.FromSeconds(Length));
        return Length;
    }
}

/// <summary>Runs work that needs no objects of the main thread: reading, decoding. After its end nothing of it goes on.</summary>
public interface IWorkers : IDisposable
{
    void Run(Action work);
}

/// <summary>
/// Runs work in order on the main thread, with the next frame's arrivals, so that two runs are equal. What the work brings
/// to an end arrives in the same frame.
/// </summary>
sealed class QueuedWorkers : IWorkers
{
    public void Run(Action work) => Arrivals.AddWork(work);

    public void Dispose() { }
}

/// <summary>The program cannot start on this machine. The message says what its user can do.</summary>
public sealed class StartException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>On standard error, and in a box for whoever started the program without a console.</summary>
    public unsafe void Tell(EngineOptions options)
    {
        Console.Error.WriteLine(Message);
        if (options.Form == RunForm.Window)
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, options.Title, Message, null);
    }
}
