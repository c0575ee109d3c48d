using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A particle as the graphics card reads it; see sprites.vert.</summary>
/// <param name="Along">Drawn long in this direction; nothing for a round one.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct Sprite(Vector3 Position, float Size, Vector3 Along, float Turn, Colour32 Colour);
