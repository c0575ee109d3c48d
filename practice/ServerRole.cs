namespace Practice;

/// <summary>The three servers that a game connects to.</summary>
public enum ServerRole { Login, Gate, Common }
