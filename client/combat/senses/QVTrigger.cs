namespace Client;

/// <summary>Something that can be noticed. A kind that wants to be says so to the manager when it starts.</summary>
public abstract class QVTrigger : Component
{
    /// <summary>How far it reaches.</summary>
    public float radius;
    /// <summary>It is over, and goes with the next frame.</summary>
    public bool bToBeRemoved;

    protected QVTriggerSystemMgr triggerSystemMgr = null!;

    /// <summary>Tells a sensor, if it notices this.</summary>
    public virtual void Try(QVSensor sensor) { }

    /// <summary>Once a frame, before the sensors.</summary>
    public virtual void InternalUpdate() { }

    public virtual bool IsTouchingTrigger(QVSensor sensor) => false;

    public virtual void OnStart() { }

    public virtual void OnAwake() { }

    public void UnRegister() => triggerSystemMgr.UnRegisterTrigger(this);

    protected bool IsNear(QVSensor sensor) => Vector3.Distance(sensor.Transform.Position, Transform.Position) < radius;

    protected override void OnCreated()
    {
        triggerSystemMgr = QVTriggerSystemMgr.GetInstance();
        OnAwake();
    }

    protected override void OnFirstFrame()
    {
        bToBeRemoved = false;
        OnStart();
    }
}

/// <summary>Comes back some time after it was used up.</summary>
[InContent]
public class QVRespawningTrigger : QVTrigger
{
    /// <summary>In frames.</summary>
    public int betweenRespawnInterval;
    public bool isActive;

    int nextResapwnWaitTime;

    public override void OnStart() => SetActive();

    public override void InternalUpdate()
    {
        if (--nextResapwnWaitTime <= 0)
            SetActive();
    }

    public void SetActive() => isActive = true;

    public void SetInactive() => isActive = false;

    /// <summary>Used up.</summary>
    public void Deactive() => (isActive, nextResapwnWaitTime) = (false, betweenRespawnInterval);
}

/// <summary>A place where the wounded recover.</summary>
[InContent]
public sealed class QVHealthGiverTrigger : QVRespawningTrigger
{
    const int ComesBackAfter = 6000;

    public override void OnStart()
    {
        betweenRespawnInterval = ComesBackAfter;
        triggerSystemMgr.RegisterTrigger(this);
    }

    public override bool IsTouchingTrigger(QVSensor sensor) => sensor.sensorType == E_SensorType.Health && IsNear(sensor);

    public override void Try(QVSensor sensor)
    {
        if (isActive && IsTouchingTrigger(sensor))
            sensor.Notify(this);
    }
}

/// <summary>Over after some frames.</summary>
[InContent]
public class QVLimitLifeTimeTrigger : QVTrigger
{
    public int lifeTime;

    public override void InternalUpdate()
    {
        if (--lifeTime <= 0)
            bToBeRemoved = true;
    }
}

/// <summary>A sound, heard for a moment.</summary>
[InContent]
public sealed class QVSoundTrigger : QVLimitLifeTimeTrigger
{
    const int HeardFor = 3;

    public override void OnStart()
    {
        lifeTime = HeardFor;
        triggerSystemMgr.RegisterTrigger(this);
    }

    public override bool IsTouchingTrigger(QVSensor sensor) => sensor.sensorType == E_SensorType.Sound && IsNear(sensor);

    public override void Try(QVSensor sensor)
    {
        if (IsTouchingTrigger(sensor))
            sensor.Notify(this);
    }
}

/// <summary>On somebody who can be seen. His own side, known by its tag, takes no notice.</summary>
[InContent]
public sealed class QVSightTrigger : QVTrigger
{
    /// <summary>Eyes are above the ground.</summary>
    static readonly Vector3 m_debugRayOffset = new(0, 0.5f, 0);

    public override void OnStart() => triggerSystemMgr.RegisterTrigger(this);

    public override bool IsTouchingTrigger(QVSensor sensor)
    {
        if (sensor is not QVSightSensor eyes || eyes.Object.Tag == Object.Tag)
            return false;
        var from = eyes.Transform.Position;
        var way = (Transform.Position - from) with { Y = 0 };
        return Angles.Between(way, eyes.Transform.Forward) < eyes.fieldOfView
            && Physics.Ray(from + m_debugRayOffset, way.Unit(), eyes.viewDistance, -1, out var hit) && hit.Collider.Object == Object;
    }

    public override void Try(QVSensor sensor)
    {
        if (sensor.IsEnable && !sensor.IsHasPerceiveGo() && IsTouchingTrigger(sensor))
            sensor.Notify(this);
    }
}
