namespace Engine;

/// <summary>What the program runs on. Only the first two are ever found; the others are for tests of code that asks.</summary>
public enum DeviceKind { Desktop, Android, IPhone, Console, Editor }
