using System.Text.RegularExpressions;
using Engine.Lua;

namespace Tools;

/// <summary>A configuration table: its rows by id, with the line on which each begins.</summary>
sealed class GameTable
{
    public Dictionary<int, Dictionary<string, object?>> Rows { get; } = [];
    public Dictionary<int, int> Lines { get; } = [];
    public required string File { get; init; }

    /// <summary>Nothing for a script that fails: another check tells of it.</summary>
    public static GameTable? Read(SourceFile file, string path)
    {
        using var host = new LuaHost();
        try
        {
            if (host.Run(file.Text, "@" + path) is not [LuaTable rows, ..])
                return null;
            var table = new GameTable { File = path };
            foreach (var (id, row) in rows.Pairs())
            {
                if (id is double number && row is LuaTable fields)
                    table.Rows[(int)number] = ToFields(fields);
            }
            foreach (Match match in Regex.Matches(file.Text, @"\[(\d+)\]\s*="))
                table.Lines.TryAdd(int.Parse(match.Groups[1].Value), GameContent.LineOf(file.Text, match.Index));
            return table;
        }
        catch (LuaException)
        {
            return null;
        }
    }

    /// <summary>Nested tables become dictionaries too; the items of a list have their numbers as names.</summary>
    static Dictionary<string, object?> ToFields(LuaTable table) =>
        table.Pairs().ToDictionary(pair => $"{pair.Key}", pair => pair.Value is LuaTable inner ? ToFields(inner) : pair.Value);
}
