namespace Engine;

/// <summary>An asset that a content file names, and where.</summary>
/// <param name="AsShape">A mesh that rays must be able to hit. Sorting its triangles takes a while, so this is done ahead.</param>
public readonly record struct AssetReference(Type Type, string Name, string File, int Line, bool AsShape = false);
