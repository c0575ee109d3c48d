namespace Engine;

/// <summary>Ready at the press, started once it is sure what is meant; ended or failed when the fingers leave.</summary>
public enum GestureState { Ready, Started, Moving, Ended, Failed }
