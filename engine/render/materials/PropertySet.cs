using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A handful of values, searched from the first: materials have few.</summary>
sealed class PropertySet
{
    readonly List<PropertyValue> values = [];

    public PropertySet() { }

    public PropertySet(PropertySet original)
    {
        values.AddRange(original.values);
        Version = original.Version;
    }

    /// <summary>Another number after each change.</summary>
    public int Version { get; private set; } = 1;

    public ReadOnlySpan<PropertyValue> All => CollectionsMarshal.AsSpan(values);

    public bool TryGet(int property, out PropertyValue value)
    {
        foreach (ref readonly var candidate in All)
        {
            if (candidate.Property == property)
            {
                value = candidate;
                return true;
            }
        }
        value = default;
        return false;
    }

    public void Set(in PropertyValue value)
    {
        for (int i = 0; i < values.Count; i++)
        {
            if (values[i].Property != value.Property)
                continue;
            if (values[i] == value)
                return;
            values[i] = value;
            Version++;
            return;
        }
        values.Add(value);
        Version++;
    }

    public void Clear()
    {
        if (values.Count == 0)
            return;
        values.Clear();
        Version++;
    }
}
