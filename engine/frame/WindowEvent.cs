namespace Engine;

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
