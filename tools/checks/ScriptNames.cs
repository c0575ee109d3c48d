using System.Reflection;
using System.Text;
using Engine.Lua;

namespace Tools;

/// <summary>A place where a script uses a name. The path begins at a global, or at "?" for any other value: "Util.Log", "?.uid".</summary>
sealed record NameUse(SourceFile Script, string Kind, int Line, string Path)
{
    public string Name => Path[(Path.LastIndexOf('.') + 1)..];
    public string Owner => Path.Contains('.') ? Path[..Path.LastIndexOf('.')] : "";
}

/// <summary>What scripts read and write by name, and what the program and the language have for them.</summary>
sealed class ScriptNames
{
    const BindingFlags Any = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <summary>All that is global before any script has run, and the fields of the tables among it.</summary>
    const string Present = """
        local names = {}
        for name, value in pairs(_G) do
          names[#names + 1] = name
          for field in pairs(type(value) == 'table' and value or {}) do names[#names + 1] = name .. '.' .. tostring(field) end
        end
        return table.concat(names, '\n')
        """;

    readonly IReadOnlyList<LuaClass> classes;
    readonly HashSet<string> set;
    readonly Dictionary<string, LuaClass> byName;

    public ScriptNames(IEnumerable<SourceFile> scripts)
    {
        using var host = new LuaHost();
        Engine.LuaBindings.Register(host);
        Client.LuaBindings.Register(host);
        classes = host.Classes.All;
        set = [.. Lines(host.Run(Present)![0])];
        using var stream = typeof(ScriptNames).Assembly.GetManifestResourceStream("names")!;
        using var reader = new BinaryReader(stream);
        using var read = host.LoadOwn(reader.ReadBytes((int)stream.Length), "=names");
        Uses = [.. scripts.SelectMany(script => Read(host, read, script))];
        var written = Uses.Where(use => use.Kind == "write").ToList();
        // a script may have a table of its own by the name of a class
        byName = classes.Where(found => !written.Exists(use => use.Path == found.Name)).ToDictionary(found => found.Name);
        set.UnionWith(written.Where(use => ClassOf(use.Owner) == null).Select(use => use.Path));
    }

    public IReadOnlyList<NameUse> Uses { get; }

    /// <summary>Names of fields that some value has, whichever it is.</summary>
    public HashSet<string> Fields => field ??=
    [
        .. classes.SelectMany(found => found.Members).Select(member => member.Name),
        .. set.Select(path => path[(path.LastIndexOf('.') + 1)..]),
        .. Uses.Where(use => use.Kind == "item").Select(use => use.Path),
    ];

    /// <summary>Something is there by that name or path, from the start or because a script sets it.</summary>
    public bool IsSet(string path) => set.Contains(path);

    /// <summary>What a path leads to, when that is a class of the program or an object of one: "LuaHelper.GetObjectManager()".</summary>
    public LuaClass? ClassOf(string path)
    {
        // a class is called to make an object
        if (byName.TryGetValue(path.EndsWith("()", StringComparison.Ordinal) ? path[..^2] : path, out var found)
            || path.LastIndexOf('.') is var dot && dot < 0 || ClassOf(path[..dot]) is not { } owner)
            return found;
        string name = path[(dot + 1)..];
        var type = name.EndsWith("()", StringComparison.Ordinal)
            ? owner.Type.GetMethods(Any).FirstOrDefault(method => method.Name == name[..^2])?.ReturnType
            : owner.Type.GetProperty(name, Any)?.PropertyType ?? owner.Type.GetField(name, Any)?.FieldType;
        return classes.FirstOrDefault(found => found.Type == type);
    }

    /// <summary>Whether scripts can use a member of that name, of the class itself or of one above it.</summary>
    public bool Has(LuaClass owner, string name) => IsSet($"{owner.Name}.{name}")
        || classes.Any(found => found.Type.IsAssignableFrom(owner.Type) && found.Members.Any(member => member.Name == name));

    static IEnumerable<NameUse> Read(LuaHost host, LuaFunction read, SourceFile script)
    {
        try
        {
            using var chunk = host.Load(Encoding.UTF8.GetBytes(script.Text), "@" + script.Path);
            return [.. from line in Lines(read.Call(chunk)![0]) let words = line.Split(' ', 3) select new NameUse(script, words[0], int.Parse(words[1]), words[2])];
        }
        catch (LuaException)
        {
            return []; // another check tells of it
        }
    }

    static string[] Lines(object? text) => ((string)text!).Split('\n', StringSplitOptions.RemoveEmptyEntries);
}
