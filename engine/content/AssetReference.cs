namespace Engine;

/// <summary>An asset that a content file names, and where.</summary>
public readonly record struct AssetReference(Type Type, string Name, string File, int Line);
