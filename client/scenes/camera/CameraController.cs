namespace Client;

/// <summary>
/// The camera of every scene at the end of three nodes: the root is moved, below it one is turned, below that one is pushed
/// away from the ground. Drags and pinches move it within the scene's limits; host and scripts can make it go along with
/// a unit, glide to a place, or show a view of their own for a while. What people get wrong: the input step rests while it
/// follows or shows such a view, and only the late step moves it then.
/// </summary>
[LuaBound, RunOrder(0, -200)]
public sealed partial class CameraController : Component
{
    public enum ZoomMethod { Position = 0, FOV = 1 }

    static CameraController? instance;

    /// <summary>A building is being moved; kept for the scripts.</summary>
    public bool bMovingBuilding;
    /// <summary>Off, the view can leave the edges of the scene.</summary>
    public bool bIsLimitArea = true;
    /// <summary>The limits and speeds that count now.</summary>
    public CameraData cameraData = new();
    /// <summary>Raises what stands above heads and roofs.</summary>
    public float distance = 5;
    /// <summary>The three nodes, from the outside in: what is moved, what is turned, and what the zoom pushes.</summary>
    public Transform moveTransform = null!, rotationTransform = null!, cameraContainer = null!;
    /// <summary>Where the view is on its way to.</summary>
    public Vector3 idealPos;

    Camera? m_camera;
    /// <summary>Drags do not end that it follows.</summary>
    bool bIsForceFollow;
    float m_defaultOrthoSize, m_defaultPosY, m_defaultSensitivity;

    static CameraController() => App.OnReset(() => instance = null);

    /// <summary>Nothing before the first scene.</summary>
    public static CameraController? Instance => instance.OrNull();

    public Camera? camera { get => m_camera.OrNull(); set => m_camera = value; }
    /// <summary>That of the scene, in degrees.</summary>
    public float DefaultFov { get => cameraData.defaultFov; set => cameraData.defaultFov = value; }
    /// <summary>The distance at which the scene begins.</summary>
    public float DefaultZoom { get => cameraData.defaultZoom; set => cameraData.defaultZoom = value; }
    /// <summary>Kept for the scripts.</summary>
    public float DefaultOrthoSize { get => m_defaultOrthoSize; set => m_defaultOrthoSize = value; }
    /// <summary>The place of the rig. What the player sees lies elsewhere: see followOffset.</summary>
    public Vector3 Position { get => moveTransform.Position; set => moveTransform.Position = value; }

    /// <summary>In degrees, from the bottom to the top of the picture.</summary>
    public float CameraFov
    {
        get => camera?.Fov ?? 0;
        set
        {
            if (camera is { } held)
                held.Fov = value;
        }
    }

    /// <summary>Degrees. A scripted view is not turned.</summary>
    public Vector3 Rotation
    {
        get => cameraData.rotation;
        set
        {
            if (bDebugParam)
                return;
            cameraData.rotation = value;
            rotationTransform.LocalEuler = value;
        }
    }

    /// <summary>The one of the game; made when there is none.</summary>
    public static CameraController Create() => Instance ?? new SceneObject("MoveTransform").Add<CameraController>();

    /// <summary>Takes the main camera of a new scene and puts it where the scene wants it.</summary>
    public void Init(CameraData data)
    {
        ResetForceFollowInfo();
        cameraData = data.Copy();
        m_defaultSensitivity = data.sensitivity;
        ForgetViews();
        if (Camera.Main is not { } main)
        {
            LogUtil.LogError("CameraController.Init-->Main Camera is null:" + World.FindTag(Camera.MainTag));
            return;
        }
        m_camera = main;
        main.Mask = ~Layers.Mask("UI");
        main.Transform.SetParent(cameraContainer, keepWorld: false);
        Util.ResetTransform(main.Transform, isPos: true, isRot: true, isScale: true, isLocal: true);
        CheckTouchGesture();

        Unturn();
        moveTransform.Position = idealPos = data.position;
        rotationTransform.LocalEuler = data.rotation;
        m_defaultPosY = data.position.Y;
        main.Fov = data.defaultFov;
        m_defaultOrthoSize = main.OrthoSize;
        CurZoomAmount = idealZoomAmount = data.defaultZoom;
        targetAngle = rotationTransform.LocalEuler.Y;
        if (data.isRenderGrid)
            CheckGridRender();
    }

    /// <summary>Gets ready to draw the lines of the grid.</summary>
    public void CheckGridRender() => camera?.Object.GetOrAdd<GridLines>();

    public void Enable() => Object.SetActive(true);

    public void Disable() => Object.SetActive(false);

    protected override void OnCreated()
    {
        instance = this;
        moveTransform = Transform;
        rotationTransform = new SceneObject("RotationTransform", moveTransform).Transform;
        cameraContainer = new SceneObject("ZoomTransform", rotationTransform).Transform;
    }

    protected override void OnFirstFrame() => CheckTouchGesture();

    protected override void OnLateFrame()
    {
        if (BPropeLook)
            FlyOn();
        if (bFllowUpTarget && !Follow())
            return;
        if (bIsTweenPos)
        {
            ZoomOn();
            PanOn();
        }
    }

    protected override void OnDestroyed() => ForgetGestures();

    /// <summary>Only flights to scripted views turn the root.</summary>
    void Unturn() => moveTransform.LocalEuler = Vector3.Zero;
}

[LuaBound]
public enum E_RotationAxis : sbyte
{
    WorldX = 0, WorldY = 1, WorldZ = 2, ObjectX = 3, ObjectY = 4, ObjectZ = 5, CameraX = 6, CameraY = 7, CameraZ = 8,
}

[LuaBound]
public enum ConsiderAxis : sbyte { None = -1, All = 0, X = 1, Y = 2, Z = 3 }
