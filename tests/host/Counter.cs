namespace Tests;

/// <summary>Counts how often the timer calls it.</summary>
sealed class Counter : Component, ITimerBehaviour
{
    public int Count { get; private set; }

    public void TimerUpdate() => Count++;
}
