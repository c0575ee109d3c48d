namespace Client;

/// <summary>Who may unload a bundle. The timed check takes automatic ones only.</summary>
public enum E_ABMemoryHostingType { UseNamelyUnloading = 1, Automatic, SceneResident, Resident }
