using System.Collections.Concurrent;
using Engine.Lua;

namespace Practice;

/// <summary>Rows of the game's own tables, which clients see too.</summary>
static class Tables
{
    static readonly ConcurrentDictionary<string, Dictionary<uint, Dictionary<string, object?>>> tables = [];

    public static bool Has(string table, uint id) => Find(table, id) != null;

    /// <summary>A number of a row; 0 when there is none.</summary>
    public static uint Get(string table, uint id, string field) =>
        Find(table, id)?.GetValueOrDefault(field) is double number ? (uint)number : 0;

    /// <summary>A text of a row; empty when there is none.</summary>
    public static string Text(string table, uint id, string field) => Find(table, id)?.GetValueOrDefault(field) as string ?? "";

    static Dictionary<string, object?>? Find(string table, uint id) => tables.GetOrAdd(table, Read).GetValueOrDefault(id);

    static Dictionary<uint, Dictionary<string, object?>> Read(string name)
    {
        using var host = new LuaHost();
        string file = $"tables/{name}.lua";
        try
        {
            using var table = host.Run(ContentFiles.Read(file), "=" + file) is [LuaTable rows, ..] ? rows : throw new InvalidDataException($"{file} gives no table");
            return table.Pairs().ToDictionary(pair => Convert.ToUInt32(pair.Key), pair => Fields((LuaTable)pair.Value!));
        }
        catch (LuaException error)
        {
            throw new InvalidDataException($"The game's tables cannot be read: {error.Message}", error);
        }
    }

    /// <summary>What lies in tables of its own is called "list.1.field".</summary>
    static Dictionary<string, object?> Fields(LuaTable row)
    {
        var fields = new Dictionary<string, object?>();
        Add(row, "");
        return fields;

        void Add(LuaTable table, string path)
        {
            using (table)
            {
                foreach (var (key, value) in table.Pairs())
                {
                    if (value is LuaTable inner)
                        Add(inner, $"{path}{key}.");
                    else
                        fields[path + key] = value;
                }
            }
        }
    }
}
