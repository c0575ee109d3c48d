namespace Client;

/// <summary>How the build exported a bundle.</summary>
public enum E_ABExportType { Asset = 1, Root, RootAsset, Standalone }
