namespace Engine;

/// <summary>Records what the game tells about its use. Nothing is sent; tests read it.</summary>
public static class Analytics
{
    public sealed record Event(string Name, IReadOnlyDictionary<string, object?> Properties, DateTime Time);

    const int Most = 1000;

    static readonly Queue<Event> Recorded = [];

    /// <summary>The last ones, oldest first.</summary>
    public static IReadOnlyCollection<Event> Events => Recorded;

    /// <param name="time">Now, when none is given.</param>
    public static void Track(string name, IReadOnlyDictionary<string, object?>? properties = null, DateTime? time = null)
    {
        if (Recorded.Count == Most)
            Recorded.Dequeue();
        Recorded.Enqueue(new Event(name, properties ?? new Dictionary<string, object?>(), time ?? Clock.UtcTime));
    }

    internal static void Reset() => Recorded.Clear();
}
