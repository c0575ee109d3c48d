namespace Engine;

/// <summary>A value over time that runs smoothly through its keys and holds the first and the last beyond them.</summary>
public sealed class Curve
{
    readonly record struct Key(float Time, float Value, float InSlope, float OutSlope);

    readonly List<Key> keys = [];

    public Curve(params ReadOnlySpan<(float Time, float Value)> keys)
    {
        foreach (var (time, value) in keys)
            AddKey(time, value);
    }

    public int Count => keys.Count;

    /// <summary>0 without keys.</summary>
    public float LastTime => keys.Count > 0 ? keys[^1].Time : 0;

    /// <summary>Slopes are in value a second; without them the curve is flat at its key.</summary>
    public void AddKey(float time, float value, float inSlope = 0, float outSlope = 0)
    {
        int at = keys.FindLastIndex(key => key.Time <= time) + 1;
        keys.Insert(at, new Key(time, value, inSlope, outSlope));
    }

    public void RemoveKey(int index) => keys.RemoveAt(index);

    public float At(float time)
    {
        if (keys.Count == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        int next = 1;
        while (next < keys.Count && keys[next].Time <= time)
            next++;
        if (next == keys.Count)
            return keys[^1].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        float length = to.Time - from.Time, s = (time - from.Time) / length, s2 = s * s, s3 = s2 * s;
        return (2 * s3 - 3 * s2 + 1) * from.Value + (s3 - 2 * s2 + s) * length * from.OutSlope
            + (3 * s2 - 2 * s3) * to.Value + (s3 - s2) * length * to.InSlope;
    }
}
