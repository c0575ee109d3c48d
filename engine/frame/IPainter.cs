using Engine.UI;

namespace Engine;

/// <summary>The graphics card, or nothing where nobody looks.</summary>
public interface IPainter : IQuadPainter, IDisposable;
