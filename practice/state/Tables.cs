using System.Reflection;
using Engine.Lua;

namespace Practice;

/// <summary>Rows of the game's own tables, which clients see too.</summary>
sealed class Tables
{
    readonly Dictionary<(string, uint), Dictionary<string, object?>> rows = [];

    public Tables(params ReadOnlySpan<string> names)
    {
        using var host = new LuaHost();
        foreach (string name in names)
        {
            using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(name)!;
            using var table = (LuaTable)host.Run(new StreamReader(stream).ReadToEnd(), "=" + name)![0]!;
            foreach (var (id, row) in table.Pairs())
                rows.Add((name, Convert.ToUInt32(id)), Fields((LuaTable)row!));
        }
    }

    public bool Has(string table, uint id) => rows.ContainsKey((table, id));

    /// <summary>A number of a row; 0 when there is none.</summary>
    public uint Get(string table, uint id, string field) =>
        rows.GetValueOrDefault((table, id))?.GetValueOrDefault(field) is double number ? (uint)number : 0;

    /// <summary>A text of a row; empty when there is none.</summary>
    public string Text(string table, uint id, string field) => rows.GetValueOrDefault((table, id))?.GetValueOrDefault(field) as string ?? "";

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
