using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>
/// Everything that the running program can reach from its static fields, counted by type. What there is more of after the
/// same round once more has been left over, whoever holds it: a list, an event, a timer, a pool, a function of the scripts.
/// </summary>
public sealed class Remains
{
    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    const BindingFlags Instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> Fields = [];
    static readonly ConditionalWeakTable<object, object> Known = [];

    readonly Dictionary<object, (object? Holder, string Field)> seen = new(ReferenceEqualityComparer.Instance);
    readonly Queue<object> waiting = new();
    readonly HashSet<Type> types = [];
    readonly Dictionary<Type, int> counts = [];
    readonly Dictionary<Type, Dictionary<string, int>> ways = [];

    Remains() { }

    public int Count { get; private set; }

    /// <summary>The program's memory, without that of the scripts.</summary>
    public long Bytes { get; private init; }

    /// <summary>Scripts and program let go in turns, as each holds things of the other.</summary>
    public static Remains Take()
    {
        for (int i = 0; i < 3; i++)
        {
            LuaHelper.GetLuaManager()!.Lua!.Run("collectgarbage() collectgarbage()");
            GC.Collect();
            GC.WaitForPendingFinalizers();
            App.RunFrames(2);
        }
        var remains = new Remains { Bytes = GC.GetTotalMemory(forceFullCollection: true) };
        foreach (var type in new[] { typeof(App).Assembly, typeof(GameManager).Assembly }.SelectMany(assembly => assembly.GetTypes()))
            remains.AddType(type);
        while (remains.waiting.TryDequeue(out object? found))
            remains.Open(found);
        foreach (object found in remains.seen.Keys)
        {
            if (Known.TryGetValue(found, out _))
                continue;
            Known.Add(found, Known);
            if (!remains.ways.TryGetValue(found.GetType(), out var ways))
                remains.ways[found.GetType()] = ways = [];
            string way = remains.WayTo(found);
            ways[way] = ways.GetValueOrDefault(way) + 1;
        }
        remains.Count = remains.seen.Count;
        remains.seen.Clear();
        return remains;
    }

    /// <summary>
    /// What there is at least so much more of than before, and how most of the new ones are held. Of lists and arrays there may be
    /// some more: what is kept for use again has them.
    /// </summary>
    public Dictionary<Type, string> Since(Remains before, int least, int leastLists) =>
    (
        from pair in counts
        let more = pair.Value - before.counts.GetValueOrDefault(pair.Key)
        where more >= (pair.Key.IsArray || pair.Key.Namespace?.StartsWith("System") == true ? leastLists : least)
        orderby more descending
        select (pair.Key, Text: $"{more} more {pair.Key}, by {ways.GetValueOrDefault(pair.Key)?.MaxBy(way => way.Value).Key}")
    ).ToDictionary(pair => pair.Key, pair => pair.Text);

    void AddType(Type type)
    {
        if (type.ContainsGenericParameters || !types.Add(type))
            return;
        foreach (var field in type.GetFields(Static))
        {
            if (!field.IsLiteral && HoldsObjects(field.FieldType))
                Add(field.GetValue(null), null, $"{type.Name}.{field.Name}");
        }
    }

    void Add(object? found, object? holder, string field)
    {
        if (found is null or string or System.Reflection.Pointer or MemberInfo or Assembly or Module or WeakReference
            || found.GetType() is { IsPrimitive: true } or { IsEnum: true })
            return;
        if (found is ValueType)
            Look(found, holder, field); // a part of what holds it
        else if (seen.TryAdd(found, (holder, field)))
        {
            waiting.Enqueue(found);
            counts[found.GetType()] = counts.GetValueOrDefault(found.GetType()) + 1;
        }
    }

    void Open(object found)
    {
        if (found is Thread)
            return;
        if (found is Array array)
        {
            if (!HoldsObjects(array.GetType().GetElementType()!))
                return;
            foreach (object? item in array)
                Add(item, found, "[]");
            return;
        }
        if (found is Delegate { Method.DeclaringType: { } type })
            AddType(type); // so that closed generic types are found too
        Look(found, found, "");
    }

    void Look(object found, object? holder, string path)
    {
        for (var type = found.GetType(); type != null; type = type.BaseType)
        {
            foreach (var field in FieldsOf(type))
                Add(field.GetValue(found), holder, $"{path}.{field.Name}");
        }
    }

    static FieldInfo[] FieldsOf(Type type)
    {
        if (!Fields.TryGetValue(type, out var fields))
            Fields[type] = fields = [.. type.GetFields(Instance).Where(field => HoldsObjects(field.FieldType))];
        return fields;
    }

    static bool HoldsObjects(Type type) => !type.IsPointer && !type.IsByRefLike && !type.IsFunctionPointer && type != typeof(string)
        && (!type.IsValueType || !type.IsPrimitive && !type.IsEnum && FieldsOf(type).Length > 0);

    string WayTo(object found)
    {
        const int most = 12;
        string way = "";
        for (int i = 0; i < most && seen.TryGetValue(found, out var at); i++)
        {
            way = $"{at.Field}{way}";
            if (at.Holder == null)
                break;
            way = $" {at.Holder.GetType().Name}{way}";
            found = at.Holder;
        }
        return way;
    }
}
