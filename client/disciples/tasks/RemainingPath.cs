namespace Client;

/// <summary>How long the rest of a way is thought to take.</summary>
static class RemainingPath
{
    /// <param name="left">How many waypoints are left.</param>
    /// <param name="distance">From the unit to its goal.</param>
    public static float TimeOf(int left, float distance)
    {
        float apart = distance / left;
        return left / (apart > 0 ? apart : 1);
    }
}
