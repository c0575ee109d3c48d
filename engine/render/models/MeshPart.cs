namespace Engine;

/// <summary>Triangles that share a material.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount);
