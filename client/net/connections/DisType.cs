namespace Client;

/// <summary>Why a connection ended: the server closed it, or something failed on the way.</summary>
public enum DisType { Disconnect = -1, Exception = -2 }
