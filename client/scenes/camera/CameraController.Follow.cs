namespace Client;

sealed partial class CameraController
{
    const float GroundStep = 0.5f;

    public Transform? followTarget;
    /// <summary>How fast it follows, a second; 0 holds it at the place computed last.</summary>
    public float followSmooth = 2;
    /// <summary>The height of the ground that needs no correction.</summary>
    public float defaultFollowRefY = -1.270999f;
    /// <summary>Where the rig stands, seen from its target. The height says how near the view goes.</summary>
    public Vector3 followOffset = new(-72, 8, 68);
    /// <summary>Kept for the scripts.</summary>
    public ConsiderAxis considerFollowAxis = ConsiderAxis.None;
    /// <summary>Kept for the scripts.</summary>
    public float axisFollowDistance;
    /// <summary>Kept for the scripts.</summary>
    public float rotationSensitivity = 2, rotaionSmoothSpeed = 10, targetAngle;
    /// <summary>What GetRotationAxis gives.</summary>
    public E_RotationAxis rotationAxis = E_RotationAxis.WorldY;
    /// <summary>It glides to a place.</summary>
    public bool bIsTweenPos;
    /// <summary>It goes along with followTarget.</summary>
    public bool bFllowUpTarget;

    Vector3 tempFollowOffset;

    /// <summary>Goes along with somebody, until a drag or ResetFollowInfo.</summary>
    /// <param name="_followOffset">Zero keeps the last one.</param>
    /// <param name="_isForceFollow">Drags do not end it.</param>
    public void SetFollowTarget(Transform? target, Vector3 _followOffset, bool _isForceFollow, ConsiderAxis _considerFollowAxis)
    {
        EndReturn();
        (followTarget, considerFollowAxis, bIsForceFollow, bFllowUpTarget) = (target, _considerFollowAxis, _isForceFollow, true);
        if (_followOffset != Vector3.Zero)
            followOffset = _followOffset;
    }

    public void SetFollowTarget(Transform? target) => SetFollowTarget(target, followOffset, bIsForceFollow, ConsiderAxis.None);

    /// <summary>Jumps beside a target without following it.</summary>
    public void SetFollowPosition(Transform target, Vector3 _followOffset, ConsiderAxis _considerFollowAxis)
    {
        considerFollowAxis = _considerFollowAxis;
        EndFlight();
        moveTransform.Position = idealPos = tempFollowOffset = target.Position + _followOffset;
    }

    /// <summary>Lets go of whom it follows, unless it was told to stay with him.</summary>
    public void ResetFollowInfo()
    {
        if (!bIsForceFollow)
            (followTarget, bFllowUpTarget) = (null, false);
    }

    /// <summary>Lets go of whom it follows, whatever it was told.</summary>
    public void ResetForceFollowInfo()
    {
        bIsForceFollow = false;
        ResetFollowInfo();
    }

    /// <summary>Whether drags leave it with whom it follows.</summary>
    public void SetForceFoolowState(bool isForceFollow) => bIsForceFollow = isForceFollow;

    /// <summary>It goes along with somebody.</summary>
    public bool IsFollowTarget() => followTarget.IsAlive();

    /// <summary>Goes to a place and keeps its height.</summary>
    /// <param name="isTween">Glides there.</param>
    public void SetCameraPos(Vector3 pos, bool isTween)
    {
        (idealPos, bIsTweenPos) = (pos, isTween);
        if (!isTween)
        {
            EndFlight();
            moveTransform.Position = pos with { Y = m_defaultPosY };
        }
        ResetForceFollowInfo();
    }

    /// <summary>The axis that rotationAxis means, as a direction.</summary>
    public Vector3 GetRotationAxis() => rotationAxis switch
    {
        E_RotationAxis.WorldX => Vector3.UnitX,
        E_RotationAxis.WorldY => Vector3.UnitY,
        E_RotationAxis.ObjectX or E_RotationAxis.CameraX => moveTransform.Right,
        E_RotationAxis.ObjectY or E_RotationAxis.CameraY => moveTransform.Up,
        E_RotationAxis.ObjectZ or E_RotationAxis.CameraZ => moveTransform.Forward,
        _ => Vector3.UnitZ,
    };

    /// <summary>False when the target has gone.</summary>
    bool Follow()
    {
        if (followSmooth <= 0)
        {
            moveTransform.Position = tempFollowOffset;
            return true;
        }
        if (!followTarget.IsAlive())
        {
            bFllowUpTarget = false;
            return false;
        }
        var target = followTarget.Position;
        tempFollowOffset = new Vector3(target.X + followOffset.X, m_defaultPosY, target.Z + followOffset.Z);
        if (MathF.Abs(target.Y - defaultFollowRefY) >= GroundStep)
        {
            float correction = MathF.Abs(target.Y / defaultFollowRefY);
            tempFollowOffset += new Vector3(-correction, 0, correction);
        }
        moveTransform.Position = idealPos = Maths.Blend(moveTransform.Position, tempFollowOffset, Clock.Delta * followSmooth);
        idealZoomAmount = MathF.Abs(target.Y - followOffset.Y);
        ZoomOn();
        return true;
    }
}
