namespace Client;

/// <summary>How far a loader has come.</summary>
public enum E_ABLoadState { None, Loading, Cancel, Complete, Error }
