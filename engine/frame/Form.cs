namespace Engine;

/// <summary>The way the program runs: in a window, drawing without a display, or without drawing. Chosen once, at the start.</summary>
public sealed record Form(IWindow Window, IPainter Painter, ISpeaker Speaker, ITicker Ticker, IWorkers Workers);
