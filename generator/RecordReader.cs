using System;
using System.Collections.Generic;
using System.Linq;

namespace Client.Generator;

/// <summary>
/// Reads table files of records: a name at the margin, below it a line for each field with type, key and perhaps
/// the mark nolog. Mistakes are told with path and line, counted from 1.
/// </summary>
public sealed class RecordReader(Action<string, int, string> report)
{
    const string Secret = "nolog";

    static readonly Dictionary<string, string> WireTypes = new()
    {
        ["int8"] = "Int8", ["uint8"] = "UInt8", ["int16"] = "Int16", ["uint16"] = "UInt16", ["int32"] = "Int32", ["uint32"] = "UInt32",
        ["int64"] = "Int64", ["uint64"] = "UInt64", ["float32"] = "Float32", ["float64"] = "Float64", ["bool"] = "Bool", ["string"] = "String",
        ["uint32[]"] = "NumberList",
    };

    readonly Dictionary<string, RecordTable> records = [];

    public IEnumerable<RecordTable> Records => records.Values;

    /// <summary>The name of a wire type in the code, or null for a record.</summary>
    public static string? WireType(string type) => WireTypes.TryGetValue(type, out string? name) ? name : null;

    public bool Knows(RecordTableField field) => WireType(field.Type) != null || records.ContainsKey(field.ItemType);

    public void Read(string path, string text)
    {
        RecordTable? record = null;
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Split('#')[0].TrimEnd();
            string[] words = line.Split([' '], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            if (line[0] != ' ')
                record = AddRecord(words, path, i + 1);
            else if (record == null)
                report(path, i + 1, "a field stands before the first record");
            else
                AddField(record, words, i + 1);
        }
    }

    /// <summary>What can only be told when all files have been read.</summary>
    public void Check()
    {
        foreach (var record in records.Values)
        {
            if (record.Fields.Count == 0)
                report(record.Path, record.Line, $"{record.Name} has no fields");
            foreach (var field in record.Fields.Where(field => WireType(field.Type) == null))
                CheckRecord(record, field);
        }
    }

    RecordTable AddRecord(string[] words, string path, int line)
    {
        var record = new RecordTable(words[0], path, line);
        if (words.Length > 1)
            report(path, line, "a record's name stands alone in its line");
        if (records.TryGetValue(record.Name, out var first))
            report(path, line, $"there is a record {record.Name} already, in {first.Path}({first.Line})");
        else
            records.Add(record.Name, record);
        return record;
    }

    void AddField(RecordTable record, string[] words, int line)
    {
        if (words.Length < 2 || words.Length > 3 || (words.Length == 3 && words[2] != Secret))
        {
            report(record.Path, line, "a field is a type, a key and perhaps the mark " + Secret);
            return;
        }
        if (record.Fields.Any(field => field.Key == words[1]))
            report(record.Path, line, $"{record.Name} has a field {words[1]} already");
        record.Fields.Add(new RecordTableField(words[0], words[1], words.Length == 3, line));
    }

    void CheckRecord(RecordTable owner, RecordTableField field)
    {
        if (!Knows(field))
            report(owner.Path, field.Line, $"there is no type {field.Type}: neither a value's nor a record's name");
        else if (Contains(field.ItemType, owner.Name, []))
            report(owner.Path, field.Line, $"{owner.Name} contains itself through {field.Key}");
    }

    bool Contains(string name, string wanted, HashSet<string> seen) =>
        name == wanted || (seen.Add(name) && records.TryGetValue(name, out var record)
            && record.Fields.Any(field => Contains(field.ItemType, wanted, seen)));
}
