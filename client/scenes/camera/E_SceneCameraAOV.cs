namespace Client;

/// <summary>The plane that a drag moves the view in.</summary>
[LuaBound]
public enum E_SceneCameraAOV : sbyte { LookDown = 0, Incline_45 = 1 }
