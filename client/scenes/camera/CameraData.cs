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
    /// <summary>Field of view in degrees, and the distance of the zoom, at the beginning.</summary>
    public float defaultFov, defaultZoom;
    /// <summary>How far a pinch zooms, how fast, and between which distances. Larger ones are nearer to the ground.</summary>
    public float zoomSensitivity, zoomSpeed, minZoomAmount, maxZoomAmount;
    /// <summary>Its height is kept while the view moves.</summary>
    public Vector3 position;
    /// <summary>In degrees.</summary>
    public Vector3 rotation;
    /// <summary>What a drag moves the view along: the screen or the ground.</summary>
    public E_SceneCameraAOV AOV;
    /// <summary>The lines of the map's grid can be seen.</summary>
    public bool isRenderGrid;

    [LuaHidden]
    public CameraData Copy() => (CameraData)MemberwiseClone();
}

/// <summary>The plane that a drag moves the view in.</summary>
[LuaBound]
public enum E_SceneCameraAOV : sbyte { LookDown = 0, Incline_45 = 1 }
