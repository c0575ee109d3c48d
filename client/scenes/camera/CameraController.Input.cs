namespace Client;

// Drags and pinches. They only say where the view should go; the input step takes it there.
sealed partial class CameraController
{
    const float PanArrived = 0.001f;

    public delegate void PanMoveEventHandler(Vector3 move);

    /// <summary>The player moves the view, or zooms it.</summary>
    public bool IsInDrag, IsInZoom;
    /// <summary>The touch is over the interface; told by the school before each input step.</summary>
    public bool isTouchOnUI;
    /// <summary>The input step runs. A drag that begins over the interface stops it until one begins beside it.</summary>
    public bool IgnoreTouchOnUI = true;
    /// <summary>Hears each pinch: how far the fingers moved apart, where they are, how many they are.</summary>
    public Action<float, Vector2, Vector2, int>? onGesturePinchValueChange;

    DragGesture? drag, m_dragGesture;
    PinchGesture? pinch;

    /// <summary>Hears each step by which a drag moves the view.</summary>
    public event PanMoveEventHandler? OnPanMove;

    public bool IsMoveBuilding => GridManager.IsInstance() && GridManager.Instance.IsDragBuild();

    bool IsActive => moveTransform.IsAlive() && moveTransform.Object.ActiveInScene;

    /// <summary>Listens to drags and pinches, once.</summary>
    public void CheckTouchGesture()
    {
        if (drag.IsAlive())
            return;
        drag = Gesture.Service.Add<DragGesture>();
        drag.Changed += OnGestureDrag;
        pinch = Gesture.Service.Add<PinchGesture>();
        pinch.Changed += OnGesturePinch;
    }

    /// <summary>Moves the view on towards where the fingers want it. The school calls it once a frame.</summary>
    public void UpdateInfo()
    {
        if (bDebugParam || bFllowUpTarget)
            return;
        ZoomOn();
        if (!IsInZoom && !IsMoveBuilding && !bIsTweenPos)
            PanOn();
    }

    /// <summary>Does nothing.</summary>
    public void UpdateDebugInfo() { }

    /// <summary>The nearest place that the scene allows.</summary>
    public Vector3 ConstrainToMoveArea(Vector3 pos)
    {
        if (!bIsLimitArea)
            return pos;
        var limits = cameraData;
        if (limits is { leftEdgeLimit: 0, rightEdgeLimit: 0, upEdgeLimit: 0, downEdgeLimit: 0 })
            return moveTransform.Position;
        return pos with
        {
            X = Limit(pos.X, -limits.rightEdgeLimit, limits.leftEdgeLimit),
            Z = Limit(pos.Z, limits.upEdgeLimit, limits.downEdgeLimit),
        };
    }

    void PanOn()
    {
        if (m_dragGesture is { } gesture && gesture.Moved != Vector2.Zero)
        {
            var offset = cameraData.AOV == E_SceneCameraAOV.Incline_45 && GroundMoved(gesture) is { } moved ? moved : Panned(gesture);
            idealPos -= offset;
            OnPanMove?.Invoke(offset);
        }
        if (!IsInDrag)
            m_dragGesture = null;
        if (moveTransform.Position == idealPos)
        {
            bIsTweenPos = false;
            return;
        }
        bIsTweenPos &= !IsMoveBuilding;
        idealPos = ConstrainToMoveArea(idealPos) with { Y = m_defaultPosY };
        var place = Maths.Blend(moveTransform.Position, idealPos, cameraData.smoothSpeed > 0 ? Clock.Delta * cameraData.smoothSpeed : 1);
        // a blend alone comes ever closer without arriving, and the glide would never end
        moveTransform.Position = Vector3.Distance(place, idealPos) < PanArrived ? idealPos : place;
    }

    /// <summary>How far the ground must go to stay below the pointer, however near it is; nothing where the pointer is over the horizon.</summary>
    Vector3? GroundMoved(DragGesture gesture) =>
        camera is { } eye && GroundAt(eye.ToRay(gesture.Position)) is { } now && GroundAt(eye.ToRay(gesture.Position - gesture.Moved)) is { } before
            ? now - before
            : null;

    static Vector3? GroundAt(Ray ray) => ray.Along.Y < -0.1f ? ray.At(-ray.From.Y / ray.Along.Y) : null;

    Vector3 Panned(DragGesture gesture)
    {
        // pixels of the screen that the interface is made for: on a dense one the view would run away from the pointer
        var move = gesture.Moved / Stage.Current.Root.ContentScale * cameraData.sensitivity;
        return cameraData.AOV == E_SceneCameraAOV.Incline_45
            ? -moveTransform.Right * move.X - moveTransform.Forward * move.Y
            : moveTransform.Right * move.X + moveTransform.Up * move.Y;
    }

    void OnGestureDrag(DragGesture gesture)
    {
        if (gesture.FingerCount > 1 || !IsActive)
            return;
        // the end of a press may be the click that has just sent the view somewhere
        if (!bIsForceFollow && gesture.State < GestureState.Ended)
        {
            QVGlobalData.Instance.FollowPlayerUid = "";
            ResetFollowInfo();
        }
        if (gesture.State is GestureState.Ready or GestureState.Started)
            IgnoreTouchOnUI = !isTouchOnUI;
        IsInDrag = gesture.State < GestureState.Ended;
        // the last step is still to come
        m_dragGesture = gesture;
    }

    void OnGesturePinch(PinchGesture gesture)
    {
        if (!IsActive || isTouchOnUI)
            return;
        IgnoreTouchOnUI = true; // the wheel presses nothing: the last press may have been a button
        IsInZoom = gesture.State < GestureState.Ended;
        float change = cameraData.zoomSpeed * gesture.Change * cameraData.zoomSensitivity;
        idealZoomAmount = Limit(idealZoomAmount + change, cameraData.minZoomAmount, cameraData.maxZoomAmount);
        onGesturePinchValueChange?.Invoke(gesture.Change, gesture.First, gesture.Second, gesture.FingerCount);
    }

    void ForgetGestures()
    {
        drag.OrNull()?.DestroyNow();
        pinch.OrNull()?.DestroyNow();
    }

    /// <summary>The upper end wins where the two are the wrong way round.</summary>
    static float Limit(float value, float least, float most) => value > most ? most : value < least ? least : value;
}
