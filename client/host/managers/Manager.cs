namespace Client;

/// <summary>A service that lives on the host object for the whole run, registered under a name by <see cref="StartUpCommand"/>.</summary>
public abstract class Manager : Base;
