namespace Engine;

/// <summary>What is marked for destruction at the end of a frame.</summary>
static class Destruction
{
    static readonly List<(EngineObject Object, double Due)> Marked = [];

    public static void Add(EngineObject thing, float after) => Marked.Add((thing, Clock.ExactNow + after));

    public static void Run()
    {
        // hooks that run meanwhile may mark more, which is for the next frame
        int count = Marked.Count, kept = 0;
        for (int i = 0; i < count && i < Marked.Count; i++)
        {
            var mark = Marked[i];
            if (mark.Due <= Clock.ExactNow + 1e-6)
                mark.Object.DestroyNow();
            else
                Marked[kept++] = mark;
        }
        count = Math.Min(count, Marked.Count);
        Marked.RemoveRange(kept, count - kept);
    }

    public static void Reset() => Marked.Clear();
}
