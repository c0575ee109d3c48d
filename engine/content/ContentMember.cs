using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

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
