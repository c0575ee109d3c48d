namespace Engine;

/// <summary>Copies of one part of a mesh that look alike and are drawn by one call; without a mesh, particles.</summary>
readonly record struct DrawBatch(Mesh? Mesh, int Part, Material Material, Overrides? Overrides, int First, int Count, float Distance, bool IsSkinned, bool HasHoles, bool HasEffects, int Simpler);
