namespace Client;

/// <summary>What a connection is for. The gate leads to the game itself, the common server to chat and the like.</summary>
public enum NetServerType { None, List, Login, Gate, Comm }
