using System.Reflection;

namespace Engine;

/// <summary>The classes that content may name. An assembly with such classes is added once, before content is read.</summary>
public static class ContentTypes
{
    static readonly Dictionary<string, Type> Types = [];
    static readonly HashSet<Assembly> Known = [];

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

    public static Type? Find(string name)
    {
        lock (Types)
            return Types.GetValueOrDefault(name);
    }

    public static string NameOf(Type type) => type.GetCustomAttribute<InContentAttribute>(inherit: false)?.Name ?? type.Name;

    /// <summary>All marked classes that derive from a type, for checks and lists.</summary>
    public static List<Type> All(Type baseType)
    {
        lock (Types)
            return [.. Types.Values.Where(baseType.IsAssignableFrom).OrderBy(type => type.Name, StringComparer.Ordinal)];
    }
}
