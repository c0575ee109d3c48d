using Engine.UI;

namespace Engine;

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
