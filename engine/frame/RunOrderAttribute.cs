namespace Engine;

/// <summary>Where a component's per-frame and late hooks run among those of others: lower first, 0 without the attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunOrderAttribute(int update, int late) : Attribute
{
    public int Update { get; } = update;
    public int Late { get; } = late;
}
