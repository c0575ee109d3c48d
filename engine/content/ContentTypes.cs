using System.Collections.Concurrent;
using System.Collections;
using System.Reflection;

namespace Engine;

// From a class name in a content file to the class, from "key=value" to its field.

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

/// <summary>A public field or property that content can set, found by its name with the first letter in either case.</summary>
sealed class ContentMember
{
    const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public;

    static readonly ConcurrentDictionary<Type, Dictionary<string, ContentMember>> Tables = [];

    readonly FieldInfo? field;
    readonly PropertyInfo? property;

    ContentMember(MemberInfo member)
    {
        (field, property) = (member as FieldInfo, member as PropertyInfo);
        Name = member.GetCustomAttribute<InContentAttribute>()?.Name ?? member.Name;
        Type = field?.FieldType ?? property!.PropertyType;
        IsLayers = member.IsDefined(typeof(LayerNamesAttribute));
        IsRenamed = Name != member.Name;
    }

    public string Name { get; }
    public Type Type { get; }
    public bool IsLayers { get; }
    bool IsRenamed { get; }

    public static ContentMember? Find(Type type, string name) => TableOf(type).GetValueOrDefault(Key(name));

    public static IEnumerable<string> Names(Type type) => TableOf(type).Keys;

    public void Set(object target, object? value)
    {
        if (field != null)
            field.SetValue(target, value);
        else if (property!.CanWrite)
            property.SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        else if (property.GetValue(target) is IList list && value is IList items)
        {
            list.Clear();
            foreach (object? item in items)
                list.Add(item);
        }
    }

    static string Key(string name) => char.ToLowerInvariant(name[0]) + name[1..];

    static Dictionary<string, ContentMember> TableOf(Type type) => Tables.GetOrAdd(type, static type =>
    {
        var table = new Dictionary<string, ContentMember>();
        var members = type.GetFields(Public).Where(IsOpen).Concat<MemberInfo>(type.GetProperties(Public).Where(IsOpen));
        foreach (var member in members.Select(member => new ContentMember(member)).OrderByDescending(member => member.IsRenamed))
            table.TryAdd(Key(member.Name), member);
        return table;
    });

    static bool IsOpen(FieldInfo field) => !field.IsInitOnly && !field.FieldType.IsAssignableTo(typeof(Delegate));

    static bool IsOpen(PropertyInfo property)
    {
        // names and scene objects of components are not the content's to set
        if (property.GetIndexParameters().Length > 0 || property.PropertyType.IsAssignableTo(typeof(Delegate))
            || property.DeclaringType == typeof(EngineObject) || property.Name == nameof(EngineObject.Name))
            return false;
        return property.SetMethod?.IsPublic == true
            || property.PropertyType.IsGenericType && property.PropertyType.GetGenericTypeDefinition() == typeof(List<>);
    }
}

/// <summary>
/// What a line of content sets on an object of a class. It is read on any thread, mistakes and all, and applied on the
/// main thread as often as the asset is made. Indented lines set fields too: a list of records has a line for each.
/// </summary>
public sealed class ContentFields
{
    readonly List<(ContentMember Member, ValueMaker Value)> settings = [];
    readonly string place;

    ContentFields(string place) => this.place = place;

    public static ContentFields Read(Type type, SourceNode node, ContentValues values)
    {
        var fields = new ContentFields($"{values.File}:{node.Line}");
        foreach (var pair in node.Pairs)
        {
            if (fields.Find(type, pair.Key, pair.Line, values) is not { } member)
                continue;
            if (member.IsLayers)
            {
                int mask = values.ReadLayers(pair);
                fields.settings.Add((member, _ => mask));
            }
            else
            {
                fields.settings.Add((member, values.Read(member.Type, pair)));
            }
        }
        foreach (var lines in node.Children.GroupBy(child => child.Kind))
        {
            if (fields.Find(type, lines.Key, lines.First().Line, values) is { } member)
                fields.settings.Add((member, ReadLines(member.Type, [.. lines], values)));
        }
        return fields;
    }

    public void Apply(object target, ContentLinks links)
    {
        foreach (var (member, value) in settings)
        {
            try
            {
                member.Set(target, value(links));
            }
            catch (Exception error)
            {
                EngineLog.Failure($"{place}: {member.Name} could not be set", error, target);
            }
        }
    }

    ContentMember? Find(Type type, string name, int line, ContentValues values)
    {
        var member = ContentMember.Find(type, name);
        if (member == null)
            values.Report(line, $"{ContentTypes.NameOf(type)} has no setting \"{name}\"");
        return member;
    }

    static ValueMaker ReadLines(Type type, List<SourceNode> lines, ContentValues values)
    {
        var element = ContentValues.ElementOf(type);
        if (element != null)
            return ContentValues.ListOf(type, element, [.. lines.SelectMany(line => ReadItems(element, line, values))]);
        if (lines.Count > 1)
            values.Report(lines[1].Line, $"{lines[0].Kind} takes one line");
        return ReadItems(type, lines[0], values).FirstOrDefault(_ => null);
    }

    /// <summary>Plain words are values; a line without any is a record with fields of its own.</summary>
    static IEnumerable<ValueMaker> ReadItems(Type type, SourceNode line, ContentValues values)
    {
        if (line.Plain.Count > 0)
            return line.Plain.Select(word => values.Read(type, word with { Key = line.Kind })).ToArray();
        if (type.IsAbstract || type.IsAssignableTo(typeof(EngineObject)) || type == typeof(string) || type.IsPrimitive)
        {
            values.Report(line.Line, $"{line.Kind} needs a value");
            return [];
        }
        var fields = Read(type, line, values);
        return [links =>
        {
            object record = Activator.CreateInstance(type)!;
            fields.Apply(record, links);
            return record;
        }];
    }
}

/// <summary>
/// Lets content name a component, task, clip or data class by its class name. Without the mark it behaves as if it were missing.
/// On a field or property it only gives another name to what content can set anyway.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field | AttributeTargets.Property, Inherited = false)]
public sealed class InContentAttribute : Attribute
{
    /// <summary>The name in content; without it, the name of the class.</summary>
    public string? Name { get; init; }
}

/// <summary>Lets content, scripts and delayed calls reach a method by its name. Without the mark it behaves as if it were missing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ByNameAttribute : Attribute;

/// <summary>Marks a mask of layers, which content writes as their names: <c>mask=Ground,BuildUnit</c>.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LayerNamesAttribute : Attribute;

/// <summary>An asset that a content file names, and where.</summary>
/// <param name="AsShape">A mesh that rays must be able to hit. Sorting its triangles takes a while, so this is done ahead.</param>
public readonly record struct AssetReference(Type Type, string Name, string File, int Line, bool AsShape = false);
