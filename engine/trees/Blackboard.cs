namespace Engine;

/// <summary>Named values that the tasks of a tree share with each other and with the game.</summary>
public sealed class Blackboard
{
    readonly Dictionary<string, object> values = [];

    /// <summary>Makes the variable when it is new. Nothing takes it away.</summary>
    public void Set<T>(string name, T value)
    {
        if (value == null)
            values.Remove(name);
        else
            values[name] = value;
    }

    /// <summary>A value of another type is as good as none, and so is an object that was destroyed.</summary>
    public bool TryGet<T>(string name, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out T value)
    {
        bool isThere = values.TryGetValue(name, out object? found) && found is T && found is not EngineObject { IsDestroyed: true };
        value = isThere ? (T)found! : default;
        return isThere;
    }

    public bool Has(string name) => TryGet<object>(name, out _);

    public void Remove(string name) => values.Remove(name);

    public void Clear() => values.Clear();
}
