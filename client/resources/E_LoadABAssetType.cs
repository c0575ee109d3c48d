namespace Client;

/// <summary>What somebody wants out of a bundle.</summary>
public enum E_LoadABAssetType { None, Asset, Prefab, Audio, Scene, Texture, Material }
