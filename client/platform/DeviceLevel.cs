namespace Client;

/// <summary>What the device can bear; 1 is the best.</summary>
public enum DeviceLevel { UNKNOWN = 0, LEVEL_1 = 1, LEVEL_2 = 2, LEVEL_3 = 3 }
