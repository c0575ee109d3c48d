using System.Reflection;
using Engine.Lua;

namespace Practice;

/// <summary>Rows of the game's own tables, which clients see too.</summary>
sealed class Tables
{
    readonly Dictionary<(string, uint), Dictionary<string, double>> rows = [];

    public Tables(params ReadOnlySpan<string> names)
    {
        using var host = new LuaHost();
        foreach (string name in names)
        {
            using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(name)!;
            using var table = (LuaTable)host.Run(new StreamReader(stream).ReadToEnd(), "=" + name)![0]!;
            foreach (var (id, row) in table.Pairs())
                rows.Add((name, Convert.ToUInt32(id)), Numbers((LuaTable)row!));
        }
    }

    public bool Has(string table, uint id) => rows.ContainsKey((table, id));

    /// <summary>A number of a row; 0 when there is none.</summary>
    public uint Get(string table, uint id, string field) =>
        rows.TryGetValue((table, id), out var row) ? (uint)row.GetValueOrDefault(field) : 0;

    static Dictionary<string, double> Numbers(LuaTable row)
    {
        using (row)
            return row.Pairs().Where(pair => pair is { Key: string, Value: double }).ToDictionary(pair => (string)pair.Key, pair => (double)pair.Value!);
    }
}
