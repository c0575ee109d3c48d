namespace Client;

/// <summary>How tasks name a part of their unit.</summary>
static class UnitParts
{
    /// <summary>A child by its name or path, and without a name by its number; nothing when there is none.</summary>
    public static Transform? ChildOf(this Transform unit, string? name, int index)
    {
        if (!string.IsNullOrEmpty(name))
            return unit.Find(name);
        return (uint)index < (uint)unit.ChildCount ? unit.Child(index) : null;
    }
}
