namespace Client;

/// <param name="isSerachPathFinish">Always true: a way was found.</param>
public delegate void StartPathDelegate(bool isSerachPathFinish);

/// <param name="isFinishStop">Whether the unit is where it wanted to be.</param>
public delegate void StopPathDelegate(bool isFinishStop);

public delegate void FinishPathDelegate();

/// <summary>What all movers of units can do.</summary>
[LuaBound]
public abstract class QVAILocomotion : QVBehaviour
{
    /// <summary>World units a second.</summary>
    public float speed = 1.5f;
    /// <summary>The part of a turn that is done in a second.</summary>
    public float angularSpeed = 120;
    public float arriveDistance = 0.2f;

    public abstract bool SetDestination(Vector3 destination);

    public abstract void UpdateRotation(Vector3 targetPos);

    public abstract Vector3 Velocity();

    public abstract bool HasArrived();

    /// <summary>A search is under way.</summary>
    public abstract bool HasPath();

    public abstract void StopPath(bool isFinishStop);

    public abstract void FinishPath();
}
