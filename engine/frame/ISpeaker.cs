namespace Engine;

/// <summary>The sound device, or nothing where nobody listens.</summary>
public interface ISpeaker : IDisposable;
