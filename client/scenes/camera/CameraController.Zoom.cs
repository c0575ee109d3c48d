namespace Client;

sealed partial class CameraController
{
    const float SmallestZoom = 0.1f, ZoomArrived = 0.01f, SlowerFarOut = 0.1f;

    /// <summary>Whether the zoom moves the camera or changes its field of view.</summary>
    public ZoomMethod zoomMethod;
    /// <summary>The distance that the view is on its way to. Larger ones are nearer to the ground.</summary>
    public float idealZoomAmount;

    Vector3 m_containerPos;
    float m_zoomAmount;

    /// <summary>The distance as it is now; the field of view when that is what zooms.</summary>
    public float CurZoomAmount
    {
        get => zoomMethod == ZoomMethod.Position ? cameraContainer.LocalPosition.Z : CameraFov;
        set
        {
            if (zoomMethod != ZoomMethod.Position)
            {
                CameraFov = value;
                return;
            }
            m_containerPos.Z = value == 0 ? SmallestZoom : value;
            cameraContainer.LocalPosition = m_containerPos;
        }
    }

    /// <summary>Moves it along its own line of sight, between the bounds of the scene.</summary>
    public float ZoomAmount
    {
        get => m_zoomAmount;
        set
        {
            m_zoomAmount = Limit(value, cameraData.minZoomAmount, cameraData.maxZoomAmount);
            if (zoomMethod == ZoomMethod.Position)
            {
                cameraContainer.LocalPosition = cameraContainer.Forward * m_zoomAmount;
                return;
            }
            float size = MathF.Max(cameraData.defaultFov - m_zoomAmount, SmallestZoom);
            if (camera is { Orthographic: true } flat)
                flat.OrthoSize = size;
            else
                CameraFov = size;
        }
    }

    /// <summary>Larger amounts are nearer to the ground.</summary>
    /// <param name="isTween">Glides there.</param>
    public void SetCameraZoom(int amount, bool isTween) => ZoomTo(amount, isTween);

    /// <summary>As near as the scene allows.</summary>
    public void SetCameraMaxZoom(bool isTween) => ZoomTo(cameraData.maxZoomAmount, isTween);

    void ZoomTo(float amount, bool isTween)
    {
        idealZoomAmount = amount;
        if (!isTween)
            cameraContainer.LocalPosition = new Vector3(0, 0, amount);
    }

    void ZoomOn()
    {
        float zoom = cameraContainer.LocalPosition.Z;
        if (zoom == idealZoomAmount)
        {
            IsInZoom = false;
            return;
        }
        zoom = Maths.Blend(zoom, idealZoomAmount, cameraData.smoothSpeed * Clock.Delta);
        cameraData.sensitivity = m_defaultSensitivity - MathF.Max(zoom / cameraData.maxZoomAmount * SlowerFarOut, 0);
        if (MathF.Abs(MathF.Abs(zoom) - MathF.Abs(idealZoomAmount)) <= ZoomArrived)
        {
            zoom = idealZoomAmount;
            IsInZoom = false;
        }
        cameraContainer.LocalPosition = new Vector3(0, 0, zoom);
    }
}
