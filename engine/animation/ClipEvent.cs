namespace Engine;

/// <summary>A marked method that a clip calls with a text when it gets to a time in seconds.</summary>
public readonly record struct ClipEvent(float Time, string Method, string Text);
