namespace Client;

// Views of scripts and stories: the pose before them is saved, and the camera comes back to it.
sealed partial class CameraController
{
    const float AtOnce = -1, Arrived = 0.1f;

    /// <summary>A scripted view is shown.</summary>
    public bool bDebugParam;
    /// <summary>Kept for the scripts.</summary>
    public bool bDebugFollow;

    CameraData? m_prevCameraData;
    bool bPropelLook, bIsOtherCameraData, bIsCacheFollowInfo, bBackProperlLook;
    Vector3 m_beforeLocalEuler, m_beforePostion, m_targetLookPosition;
    float m_beforeMinZoom, m_beforeCurZoom, m_beforeSensitivity, m_targetLookZoom, m_targetLookSpeed = 1;
    Quaternion m_targetRotation = Quaternion.Identity;

    /// <summary>It flies to a scripted view or back.</summary>
    public bool BPropeLook => bPropelLook;
    /// <summary>Other limits than the scene's count.</summary>
    public bool IsOtherCameraData => bIsOtherCameraData;

    bool HasSavedPose => m_beforeCurZoom != 0;

    /// <summary>Remembers the view, so that the player finds it again afterwards.</summary>
    public void CacheFovBeforeFollowTarget(bool isIgnoreCache)
    {
        if (bIsForceFollow && !isIgnoreCache)
            return;
        bIsCacheFollowInfo = true;
        SavePose();
    }

    /// <summary>Goes back to the view that was remembered.</summary>
    public void RestoreBeforeCameraInfo()
    {
        if (!HasSavedPose)
            return;
        GiveBackData();
        Unturn();
        (cameraData.minZoomAmount, cameraData.sensitivity) = (m_beforeMinZoom, m_beforeSensitivity);
        CurZoomAmount = idealZoomAmount = m_beforeCurZoom;
        moveTransform.Position = idealPos = m_beforePostion;
        rotationTransform.LocalEuler = m_beforeLocalEuler;
        targetAngle = m_beforeLocalEuler.Y;
        ForgetPose();
    }

    /// <summary>Moves the camera by other limits for a while, as the layout editor does.</summary>
    public void EnableOtherCameraData(CameraData otherCameraData)
    {
        m_prevCameraData ??= cameraData;
        // during a scripted view the scene's own pose is saved already
        if (!bIsOtherCameraData && !bDebugParam)
            SavePose();
        bIsOtherCameraData = true;
        cameraData = otherCameraData.Copy();
        moveTransform.Position = idealPos = cameraData.position;
        rotationTransform.LocalEuler = cameraData.rotation;
        CameraFov = cameraData.defaultFov;
        m_defaultOrthoSize = camera?.OrthoSize ?? 0;
        idealZoomAmount = CurZoomAmount;
        targetAngle = rotationTransform.LocalEuler.Y;
    }

    /// <summary>Back to the limits of the scene, and to the view before them.</summary>
    public void DisableOtherCameraData()
    {
        if (m_prevCameraData == null)
            return;
        GiveBackData();
        RestoreBeforeCameraInfo();
    }

    /// <summary>Shows the scene from another place, for good.</summary>
    /// <param name="fielView">The distance of the zoom.</param>
    public void SetCameraViewPos(Vector3 pos, Vector3 euler, float fielView)
    {
        EndFlight();
        bDebugParam = false;
        Unturn();
        CurZoomAmount = idealZoomAmount = fielView;
        moveTransform.Position = idealPos = pos;
        rotationTransform.LocalEuler = euler;
    }

    /// <summary>Shows a scripted view until DisableDebugCamera.</summary>
    /// <param name="lookSpeed">−1 jumps there; otherwise it flies, faster with larger numbers.</param>
    /// <param name="fielView">The distance of the zoom.</param>
    public void EnableDebugCamera(Vector3 pos, Vector3 euler, float fielView, float lookSpeed)
    {
        bDebugParam = true;
        if (!HasSavedPose)
            SavePose();
        cameraData.minZoomAmount = fielView;
        if (lookSpeed == AtOnce)
        {
            bPropelLook = false;
            Unturn();
            CurZoomAmount = fielView;
            moveTransform.Position = pos;
            rotationTransform.LocalEuler = euler;
            return;
        }
        StartFlight(pos, Angles.ToRotation(new Vector3(euler.X, euler.Y - 180, 0)), fielView, lookSpeed, isReturn: false);
    }

    /// <summary>Comes back from a scripted view.</summary>
    /// <param name="lookSpeed">−1 jumps there.</param>
    public void DisableDebugCamera(float lookSpeed)
    {
        if (!HasSavedPose)
            return;
        if (lookSpeed == AtOnce)
        {
            RestoreBeforeCameraInfo();
            return;
        }
        GiveBackData();
        (cameraData.minZoomAmount, cameraData.sensitivity) = (m_beforeMinZoom, m_beforeSensitivity);
        StartFlight(m_beforePostion, Angles.ToRotation(m_beforeLocalEuler), m_beforeCurZoom, lookSpeed, isReturn: true);
    }

    /// <summary>Comes back to another pose than the saved one.</summary>
    public void DisableSpecDebugCamera(Vector3 pos, Vector3 euler, float fielView, float lookSpeed)
    {
        (m_beforePostion, m_beforeLocalEuler, m_beforeCurZoom) = (pos, euler, fielView);
        DisableDebugCamera(lookSpeed);
    }

    void StartFlight(Vector3 pos, Quaternion rotation, float zoom, float speed, bool isReturn)
    {
        (m_targetLookPosition, m_targetRotation, m_targetLookZoom, m_targetLookSpeed) = (pos, rotation, zoom, speed);
        (bPropelLook, bBackProperlLook) = (true, isReturn);
    }

    /// <summary>The way out turns the root; the way back unturns it and gives the node below it its own angles again.</summary>
    void FlyOn()
    {
        float part = m_targetLookSpeed * Clock.Delta;
        idealZoomAmount = Limit(m_targetLookZoom, SmallestZoom, cameraData.maxZoomAmount);
        CurZoomAmount = Maths.Blend(CurZoomAmount, idealZoomAmount, part);
        moveTransform.Position = Maths.Blend(moveTransform.Position, m_targetLookPosition, part);
        moveTransform.LocalRotation = Maths.Blend(moveTransform.LocalRotation, bBackProperlLook ? Quaternion.Identity : m_targetRotation, part);
        if (bBackProperlLook)
            rotationTransform.LocalRotation = Maths.Blend(rotationTransform.LocalRotation, m_targetRotation, part);

        if (MathF.Abs(CurZoomAmount - idealZoomAmount) > Arrived || Vector3.Distance(moveTransform.Position, m_targetLookPosition) > Arrived)
            return;
        if (bBackProperlLook)
        {
            idealPos = moveTransform.Position;
            Land();
        }
        bPropelLook = false;
        MsgEvent.Broadcast(Event_Name.OnProperlCameraEnd);
    }

    /// <summary>The way back is over: the scene's own view holds again.</summary>
    void Land()
    {
        Unturn();
        rotationTransform.LocalEuler = m_beforeLocalEuler;
        ForgetPose();
    }

    void EndReturn()
    {
        if (bBackProperlLook)
            EndFlight();
    }

    /// <summary>A jump ends the flight, which would pull the camera away again.</summary>
    void EndFlight()
    {
        if (bPropelLook && bBackProperlLook)
            Land();
        else if (bPropelLook)
            Unturn();
        bPropelLook = false;
    }

    /// <summary>Every way back ends what <see cref="EnableOtherCameraData"/> has set.</summary>
    void GiveBackData()
    {
        if (m_prevCameraData == null)
            return;
        (cameraData, m_prevCameraData) = (m_prevCameraData, null);
        CameraFov = cameraData.defaultFov;
    }

    void SavePose()
    {
        (m_beforePostion, m_beforeLocalEuler) = (moveTransform.Position, rotationTransform.LocalEuler);
        (m_beforeMinZoom, m_beforeCurZoom, m_beforeSensitivity) = (cameraData.minZoomAmount, CurZoomAmount, cameraData.sensitivity);
    }

    /// <summary>They belong to the scene before.</summary>
    void ForgetViews()
    {
        m_prevCameraData = null;
        ForgetPose();
    }

    void ForgetPose()
    {
        bIsOtherCameraData = bIsCacheFollowInfo = bDebugParam = bPropelLook = bBackProperlLook = false;
        m_targetLookSpeed = m_targetLookZoom = m_beforeMinZoom = m_beforeCurZoom = 0;
        m_targetLookPosition = m_beforeLocalEuler = m_beforePostion = Vector3.Zero;
        m_beforeSensitivity = m_defaultSensitivity;
    }
}
