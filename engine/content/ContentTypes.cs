using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The classes that content may name. An assembly with such classes is added once, before content is read.</summary>
public static class ContentTypes
{
    static readonly Dictionary<string, Type> Types = [];
    static readonly HashSet<Assembly> Known = [];
    static readonly ConcurrentDictionary<Type, string> Names = [];

    static ContentTypes() => Add(typeof(ContentTypes).Assembly);

    public static void Add(Assembly assembly)
    {
        lock (Types)
        {
            if (!Known.Add(assembly))
                return;
            foreach (var type in assembly.GetTypes())
            {
                if (type.GetCustomAttribute<InContentAttribute>(inherit: false) is { } mark)
                    Types.Add(mark.Name ?? type.Name, type);
            }
        }
    }

    /// <summary>A generic class needs its type: "QVAITree.QVSendParentMessage&lt;bool&gt;".</summary>
    public static Type? Find(string name)
    {
        int bracket = name.IndexOf('<');
        Type? type;
        lock (Types)
            type = Types.GetValueOrDefault(bracket < 0 ? name : name[..bracket]);
        if (type is not { IsGenericTypeDefinition: true })
            return bracket < 0 ? type : null;
        if (bracket < 0 || !name.EndsWith('>') || FindValue(name[(bracket + 1)..^1]) is not { } value)
            return null;
        try
        {
            return type.MakeGenericType(value);
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public static string NameOf(Type type) =>
        Names.GetOrAdd(type, static type => type.GetCustomAttribute<InContentAttribute>(inherit: false)?.Name ?? type.Name);

    /// <summary>All marked classes that derive from a type, for checks and lists.</summary>
    public static List<Type> All(Type baseType)
    {
        lock (Types)
            return [.. Types.Values.Where(baseType.IsAssignableFrom).OrderBy(type => type.Name, StringComparer.Ordinal)];
    }

    static Type? FindValue(string name) => name switch
    {
        "bool" => typeof(bool),
        "int" => typeof(int),
        "float" => typeof(float),
        "string" => typeof(string),
        "Vector3" => typeof(Vector3),
        "SceneObject" => typeof(SceneObject),
        "Transform" => typeof(Transform),
        _ => Find(name),
    };
}
