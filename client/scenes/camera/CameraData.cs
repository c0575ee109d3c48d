namespace Client;

/// <summary>How the camera of a scene stands, moves and zooms. The rig keeps copies, so a record can be used again.</summary>
[LuaBound]
public sealed class CameraData
{
    /// <summary>The rig stays within −right ≤ x ≤ left and up ≤ z ≤ down. All 0 hold it where it is.</summary>
    public float upEdgeLimit, downEdgeLimit, leftEdgeLimit, rightEdgeLimit;
    /// <summary>Units a pixel of a drag.</summary>
    public float sensitivity;
    /// <summary>How fast the view follows the finger, a second; 0 follows at once.</summary>
    public float smoothSpeed;
    public float defaultFov, defaultZoom;
    public float zoomSensitivity, zoomSpeed, minZoomAmount, maxZoomAmount;
    /// <summary>Its height is kept while the view moves.</summary>
    public Vector3 position;
    public Vector3 rotation;
    public E_SceneCameraAOV AOV;
    public bool isRenderGrid;

    [LuaHidden]
    public CameraData Copy() => (CameraData)MemberwiseClone();
}

/// <summary>The plane that a drag moves the view in.</summary>
[LuaBound]
public enum E_SceneCameraAOV : sbyte { LookDown = 0, Incline_45 = 1 }
