using System.Collections;

namespace Engine;

/// <summary>Runs routines that belong to nobody. Its owner calls <see cref="Update"/> once a frame and <see cref="LateUpdate"/> at its end.</summary>
public sealed class RoutineScheduler
{
    static readonly Comparison<Routine> ByDueTime =
        (a, b) => a.Due != b.Due ? a.Due.CompareTo(b.Due) : a.Number.CompareTo(b.Number);

    readonly List<Routine> routines = [], ready = [];
    long lastNumber;

    public int Count => routines.Count;

    /// <summary>The first stretch runs at once, up to the first wait.</summary>
    public Routine Run(IEnumerator steps, string? tag = null)
    {
        var routine = new Routine(steps, tag, ++lastNumber);
        routines.Add(routine);
        routine.Advance();
        return routine;
    }

    /// <summary>Ends all routines with a tag, the running one at its next wait.</summary>
    public void Kill(string tag)
    {
        foreach (var routine in routines)
        {
            if (routine.Tag == tag)
                routine.Stop();
        }
    }

    public void KillAll()
    {
        foreach (var routine in routines)
            routine.Stop();
    }

    public void Update() => Advance(frameHasEnded: false);

    /// <summary>Here those go on that wait until everything else in the frame is done.</summary>
    public void LateUpdate() => Advance(frameHasEnded: true);

    void Advance(bool frameHasEnded)
    {
        routines.RemoveAll(static routine => routine.IsDone);
        ready.Clear();
        foreach (var routine in routines)
        {
            if (routine.IsReady(frameHasEnded))
                ready.Add(routine);
        }
        if (ready.Count > 1)
            ready.Sort(ByDueTime);
        for (int i = 0; i < ready.Count; i++)
        {
            if (!ready[i].IsDone)
                ready[i].Advance();
        }
    }
}
