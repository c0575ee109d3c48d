namespace Engine.UI;

/// <summary>A panel in the scene.</summary>
/// <param name="ToClip">From places of its quads to a camera's picture.</param>
readonly record struct PanelDraw(QuadStream Quads, Matrix4x4 ToClip);
