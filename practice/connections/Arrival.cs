namespace Practice;

/// <summary>A message that a game has sent.</summary>
public sealed record Arrival(ServerRole Role, int Id, byte[] Body);
