using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A corner of a mesh, as the graphics card reads it. The alpha of the colour is how much light counts: 0 shines by itself.
/// Joints and weights are bytes, four of each, and unused without a skeleton.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Colour32 Colour, uint Joints = 0, uint Weights = 0);
