namespace Client;

/// <summary>
/// Values by name; the name that came first stands first. A record's writer takes its fields from one. Each value keeps its
/// exact type: what was stored as an int cannot be asked for as a ushort.
/// </summary>
public class PacketParam
{
    const int MostSearched = 32;

    readonly bool hasNames;
    string[] names = []; // may belong to a record's layout: they are copied before one is added
    object?[] values = [];
    Dictionary<string, int>? places; // of the names in a large bag
    object? m_value;
    int count, next; // records are written in the order in which they were read or filled, which spares most searches

    public PacketParam() => hasNames = true;

    /// <summary>A bag for a single value, without names.</summary>
    public PacketParam(object? value) => m_value = value;

    internal PacketParam(string[] names, object?[] values) => (hasNames, this.names, this.values, count) = (true, names, values, names.Length);

    public bool HasValue { get; private set; }

    public object? this[string name]
    {
        get => Find(name, out object? value) ? value : null;
        set
        {
            if (Find(name, out _))
                values[next - 1] = value;
            else if (hasNames)
                Append(name, value);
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

    public KeyValuePair<string, object?>[] ToArray() => [.. names.Take(count).Zip(values, KeyValuePair.Create)];

    /// <summary>Visits the pairs in order until the visitor has seen enough and returns false.</summary>
    public void Foreach(Func<string, object?, bool> visitor)
    {
        for (int i = 0; i < count; i++)
        {
            if (!visitor(names[i], values[i]))
                return;
        }
    }

    public void Clear() => (names, values, places, count) = ([], [], null, 0);

    public void Dispose() => Clear();

    /// <summary>Adds a name that is not there yet.</summary>
    internal void Append(string name, object? value)
    {
        if (count == names.Length)
            Reserve(Math.Max(4, count));
        places?.Add(name, count);
        (names[count], values[count]) = (name, value);
        count++;
    }

    internal void Reserve(int more)
    {
        if (count + more <= names.Length)
            return;
        Array.Resize(ref names, count + more);
        Array.Resize(ref values, count + more);
    }

    bool Find(string name, out object? value)
    {
        int at = next < count && names[next] == name ? next : Search(name);
        next = at + 1;
        value = at < 0 ? null : values[at];
        return at >= 0;
    }

    int Search(string name)
    {
        if (count <= MostSearched)
            return Array.IndexOf(names, name, 0, count);
        places ??= Enumerable.Range(0, count).ToDictionary(i => names[i]);
        return places.TryGetValue(name, out int at) ? at : -1;
    }

    static KeyNotFoundException Missing(string name) => new($"There is no value named \"{name}\".");

    static InvalidCastException Mismatch<T>(string what, object? value) =>
        new($"{what} holds {(value == null ? "nothing" : "a " + value.GetType().Name)}, not a {typeof(T).Name}.");
}
