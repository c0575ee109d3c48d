namespace Client;

public enum E_SensorType : sbyte { Sight = 0, Sound = 1, Health = 2 }

/// <summary>One of somebody's senses. What it notices, the mind of the unit acts on.</summary>
public abstract class QVSensor : Component
{
    const float Near = 1;

    readonly Listeners listeners = new();

    /// <summary>The content names it, or else it is the one on the same object.</summary>
    public QVAIController? aiController;
    /// <summary>What it notices at present.</summary>
    public SceneObject? perceiveGo;

    QVTriggerSystemMgr triggerSystemMgr = null!;

    public abstract E_SensorType sensorType { get; }

    public bool IsEnable { get; private set; }

    public abstract void Notify(QVTrigger trigger);

    public void SetController(QVAIController controller) => aiController = controller;

    public bool IsHasPerceiveGo() => perceiveGo is { IsDestroyed: false, Active: true };

    public void UnRegister() => triggerSystemMgr.UnRegisterSensor(this);

    protected override void OnCreated() => triggerSystemMgr = QVTriggerSystemMgr.GetInstance();

    protected override void OnEnabled()
    {
        IsEnable = true;
        listeners.On<SceneObject>(Event_Name.OnCharDead, OnCharDead);
    }

    protected override void OnDisabled()
    {
        IsEnable = false;
        listeners.End();
    }

    protected override void OnFirstFrame()
    {
        aiController = aiController.OrNull() ?? Object.Get<QVAIController>();
        triggerSystemMgr.RegisSensor(this);
    }

    /// <summary>Leads the unit there, on its feet. One that is there or on its way is left alone, however often it notices the place.</summary>
    protected void GoTo(Vector3 place)
    {
        if (aiController.OrNull() is not { IsDead: false } mind || Vector3.Distance(mind.cacheTranform.Position, place) < Near
            || mind.AIFSMMgr.CurFSMState == E_AIFSMState.MoveTarget && mind.moveToTarget.targetPos == place)
            return;
        mind.ChangeMoveToTargetState(place);
    }

    void OnCharDead(SceneObject fallen)
    {
        if (fallen == perceiveGo)
            perceiveGo = null;
    }
}

/// <summary>Eyes: the first enemy they see is chased.</summary>
[InContent]
public sealed class QVSightSensor : QVSensor
{
    /// <summary>In degrees, to each side.</summary>
    public float fieldOfView = 45;
    public float viewDistance = 10;

    public override E_SensorType sensorType => E_SensorType.Sight;

    public override void Notify(QVTrigger trigger)
    {
        perceiveGo = trigger.Object;
        aiController.OrNull()?.GoFor(perceiveGo);
    }
}

/// <summary>Ears: the unit goes where the sound came from.</summary>
[InContent]
public sealed class QVSoundSensor : QVSensor
{
    public override E_SensorType sensorType => E_SensorType.Sound;

    public override void Notify(QVTrigger trigger) => GoTo(trigger.Transform.Position);
}

/// <summary>The unit goes where it can recover.</summary>
[InContent]
public sealed class QVHealthSensor : QVSensor
{
    public override E_SensorType sensorType => E_SensorType.Health;

    public override void Notify(QVTrigger trigger) => GoTo(trigger.Transform.Position);
}
