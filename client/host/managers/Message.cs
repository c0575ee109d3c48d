namespace Client;

/// <summary>What is sent through the facade: a name and whatever belongs to it.</summary>
public sealed record Message(string Name, object? Body);
