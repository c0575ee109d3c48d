namespace Client;

/// <summary>Scripts may ask for this manager and get nothing: no start-up adds it.</summary>
public sealed class ThreadManager : Manager;
