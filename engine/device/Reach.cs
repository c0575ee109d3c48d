namespace Engine;

/// <summary>What the device reaches the world through.</summary>
public enum Reach { None, Carrier, Local }
