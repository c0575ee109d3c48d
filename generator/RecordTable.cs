using System.Collections.Generic;

namespace Client.Generator;

/// <summary>One record of a table file, with the place it stands at.</summary>
public sealed class RecordTable(string name, string path, int line)
{
    public string Name { get; } = name;
    public string Path { get; } = path;
    public int Line { get; } = line;
    public List<RecordTableField> Fields { get; } = [];
}

public sealed class RecordTableField(string type, string key, bool isSecret, int line)
{
    /// <summary>As written: a wire type or a record's name, with [] for a list.</summary>
    public string Type { get; } = type;

    public string Key { get; } = key;
    public bool IsSecret { get; } = isSecret;
    public int Line { get; } = line;

    public bool IsList => Type.EndsWith("[]");
    public string ItemType => IsList ? Type.Substring(0, Type.Length - 2) : Type;
}
