namespace Engine;

/// <summary>The program cannot start on this machine. The message says what its user can do.</summary>
public sealed class StartException(string message, Exception? cause = null) : Exception(message, cause);
