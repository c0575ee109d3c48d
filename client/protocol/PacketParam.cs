namespace Client;

/// <summary>
/// Values by name, in the order in which the names came. A record's writer takes its fields from one. Each value keeps its
/// exact type: what was stored as an int cannot be asked for as a ushort.
/// </summary>
public class PacketParam
{
    readonly OrderedDictionary<string, object?>? m_param;
    object? m_value;
    int next; // records are written in the order in which they were read or filled, which spares most searches

    public PacketParam() => m_param = [];

    /// <summary>A bag for a single value, without names.</summary>
    public PacketParam(object? value) => m_value = value;

    internal PacketParam(OrderedDictionary<string, object?> values) => m_param = values;

    public bool HasValue { get; private set; }

    public object? this[string name]
    {
        get => Find(name, out object? value) ? value : null;
        set
        {
            if (m_param != null)
                m_param[name] = value;
        }
    }

    public void Add(string name, object? value) => this[name] = value;

    public void Add<T>(string name, T value) => this[name] = value;

    public object? Get(string name) =>
        Find(name, out object? value) ? value : throw Missing(name);

    /// <summary>A number or a bool must be there and be exactly of the type; anything else may be missing.</summary>
    public T? Get<T>(string name)
    {
        bool isThere = Find(name, out object? value);
        if (value is T found)
            return found;
        if (value == null && default(T) == null)
            return default;
        throw isThere ? Mismatch<T>($"\"{name}\"", value) : Missing(name);
    }

    public T? GetValue<T>() => m_value is T || (m_value == null && default(T) == null) ? (T?)m_value : throw Mismatch<T>("The bag", m_value);

    public void SetValue<T>(T value) => m_value = value;

    public KeyValuePair<string, object?>[] ToArray() => m_param?.ToArray() ?? [];

    /// <summary>Visits the pairs in order until the visitor has seen enough and returns false.</summary>
    public void Foreach(Func<string, object?, bool> visitor)
    {
        foreach (var (name, value) in m_param ?? [])
        {
            if (!visitor(name, value))
                return;
        }
    }

    public void Clear() => m_param?.Clear();

    public void Dispose() => Clear();

    bool Find(string name, out object? value)
    {
        value = null;
        if (m_param == null)
            return false;
        if (next < m_param.Count && m_param.GetAt(next) is var (key, held) && ReferenceEquals(key, name))
        {
            next++;
            value = held;
            return true;
        }
        bool isThere = m_param.TryGetValue(name, out value, out int at);
        next = at + 1;
        return isThere;
    }

    static KeyNotFoundException Missing(string name) => new($"There is no value named \"{name}\".");

    static InvalidCastException Mismatch<T>(string what, object? value) =>
        new($"{what} holds {(value == null ? "nothing" : "a " + value.GetType().Name)}, not a {typeof(T).Name}.");
}
