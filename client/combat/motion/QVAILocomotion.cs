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
    /// <summary>So near counts as there, in world units.</summary>
    public float arriveDistance = 0.2f;

    /// <summary>Looks for a way to a point.</summary>
    public abstract bool SetDestination(Vector3 destination);

    /// <summary>Turns to a point.</summary>
    public abstract void UpdateRotation(Vector3 targetPos);

    /// <summary>Always (0, 0, 0).</summary>
    public abstract Vector3 Velocity();

    /// <summary>At the end of its way, or without one.</summary>
    public abstract bool HasArrived();

    /// <summary>A search is under way.</summary>
    public abstract bool HasPath();

    /// <summary>Ends the way.</summary>
    public abstract void StopPath(bool isFinishStop);

    /// <summary>Ends the way as if it had come to its end.</summary>
    public abstract void FinishPath();
}
