namespace Client;

/// <summary>Base of the tasks that walk a unit.</summary>
public abstract class QVLocomotion : ActionTask<TreeOwner>
{
    /// <summary>Units a second.</summary>
    public float speed = 3;

    /// <summary>The part of a turn that is done in a second. Nobody turns faster than people do, see <see cref="PathWalk"/>.</summary>
    public float angularSpeed = 120;

    public float arriveDistance = 0.2f;

    /// <summary>Whether the way there is being searched for.</summary>
    public abstract bool SetDestination(Vector3 destination);

    public abstract void UpdateRotation(bool isUpdate);

    public abstract Vector3 Velocity();

    public abstract bool HasArrived();

    /// <summary>Whether a search is under way.</summary>
    public abstract bool HasPath();

    public abstract void StopPath();
}
