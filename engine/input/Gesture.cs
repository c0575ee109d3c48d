namespace Engine;

/// <summary>
/// Finds out what the fingers mean. Gestures live on one kept object, <see cref="Service"/>, and look at the fingers once a
/// frame, after the interface has had its touches.
/// </summary>
public abstract class Gesture : Component
{
    static readonly List<Gesture> Running = [];
    static SceneObject? service;

    /// <summary>The object "Gestures".</summary>
    public static SceneObject Service
    {
        get
        {
            if (!service.IsAlive())
            {
                service = new SceneObject("Gestures");
                service.KeepAcrossScenes();
            }
            return service;
        }
    }

    public GestureState State { get; private protected set; } = GestureState.Ended;

    /// <summary>How many fingers take part.</summary>
    public int FingerCount { get; private protected set; }

    private protected bool IsUnderWay => State < GestureState.Ended;

    internal static void ReadAll()
    {
        for (int i = 0; i < Running.Count; i++)
            Running[i].Read(Touches.Fingers);
    }

    internal static void Reset()
    {
        Running.Clear();
        service = null;
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    private protected void Tell<T>(GestureState state, Action<T>? changed) where T : Gesture
    {
        State = state;
        foreach (var handler in Delegate.EnumerateInvocationList(changed))
            Guard.Run("A handler of a gesture failed", handler, (T)this);
    }

    private protected abstract void Read(ReadOnlySpan<TouchPoint> fingers);

    private protected static int CountDown(ReadOnlySpan<TouchPoint> fingers)
    {
        int count = 0;
        foreach (var finger in fingers)
            count += finger.IsOver ? 0 : 1;
        return count;
    }
}

/// <summary>Ready at the press, started once it is sure what is meant; ended or failed when the fingers leave.</summary>
public enum GestureState { Ready, Started, Moving, Ended, Failed }
