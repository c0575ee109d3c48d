namespace Engine;

/// <summary>Settings that content brings along. Classes that content names carry <see cref="InContentAttribute"/>; their fields are set by name.</summary>
public abstract class DataAsset : EngineObject;
