using System.Collections;
using Engine.Lua.Native;
using static Engine.Lua.Native.LuaApi;

namespace Engine.Lua;

// What scripts see of the host: classes marked with an attribute, their members, and one call of a member.

/// <summary>The classes that scripts can use. Generated code registers them; a few members are written by hand.</summary>
public sealed unsafe class LuaClasses
{
    readonly LuaHost host;
    readonly LuaFunction define, defineEnum, wrap;
    readonly Dictionary<Type, LuaTable> metatables = [];
    readonly Dictionary<string, Type> types = [];
    readonly List<LuaClass> all = [];
    delegate*<LuaCall, int>[] members = new delegate*<LuaCall, int>[256];
    int memberCount;

    internal LuaClasses(LuaHost host)
    {
        this.host = host;
        object?[] functions = RunScript();
        define = (LuaFunction)functions[0]!;
        defineEnum = (LuaFunction)functions[1]!;
        wrap = (LuaFunction)functions[2]!;
        RaiseError = (LuaFunction)functions[3]!;
        Add("System.Object", typeof(object),
        [
            new("ToString", LuaMemberKind.Method, &ObjectToString),
            new("GetType", LuaMemberKind.Method, &ObjectGetType),
        ]);
    }

    /// <summary>Lua's own "error".</summary>
    internal LuaFunction RaiseError { get; }

    /// <summary>Every class that was registered, in that order.</summary>
    public IReadOnlyList<LuaClass> All => all;

    /// <summary>
    /// Makes a class known under its name in scripts. Register base classes first: a class takes over the members of the
    /// nearest registered one.
    /// </summary>
    public void Add(string name, Type type, ReadOnlySpan<LuaMember> classMembers)
    {
        object?[] parts = define.Call(name, metatables.GetValueOrDefault(NearestBase(type)))!;
        metatables[type] = (LuaTable)parts[0]!;
        types[name] = type;

        using var addMember = (LuaFunction)parts[1]!;
        foreach (var member in classMembers)
        {
            var call = addMember.Begin().With(member.Kind.ToString()).With(member.Name);
            LuaEntry.PushMember(call.State, host, Keep(member.Code));
            call.With(member.Arguments).Run();
        }
        all.Add(new LuaClass(name, type, [.. classMembers.ToArray().Select(member => (member.Kind, member.Name))]));
    }

    /// <summary>Makes an enumeration's names known as numbers.</summary>
    public void AddEnum<T>(string name) where T : struct, Enum
    {
        using var values = host.NewTable();
        foreach (string valueName in Enum.GetNames<T>())
            values.Set(valueName, Convert.ToDouble(Enum.Parse<T>(valueName)));
        defineEnum.Begin().With(name).With(values).Run();
        types[name] = typeof(T);
        all.Add(new LuaClass(name, typeof(T), []));
    }

    /// <summary>A script function that calls the host, without a class around it.</summary>
    public LuaFunction Wrap(delegate*<LuaCall, int> code)
    {
        var call = wrap.Begin();
        LuaEntry.PushMember(call.State, host, Keep(code));
        return call.Run<LuaFunction>();
    }

    /// <summary>Needed once for each delegate type that bound members take from scripts.</summary>
    public void AddDelegate<T>(Func<LuaFunction, T> make) where T : Delegate => host.Delegates.Add(typeof(T), make);

    /// <summary>The type that was registered under a name, or null.</summary>
    public Type? Find(string name) => types.GetValueOrDefault(name);

    internal delegate*<LuaCall, int> Member(int number) => members[number];

    int Keep(delegate*<LuaCall, int> code)
    {
        if (memberCount == members.Length)
        {
            var larger = new delegate*<LuaCall, int>[memberCount * 2];
            members.CopyTo(larger, 0);
            members = larger;
        }
        members[memberCount] = code;
        return memberCount++;
    }

    /// <summary>What scripts see of an object: its class, else the nearest registered base class or kind of collection.</summary>
    internal LuaTable MetatableOf(Type type)
    {
        if (!metatables.TryGetValue(type, out var metatable))
            metatables[type] = metatable = metatables[NearestBase(type)];
        return metatable;
    }

    Type NearestBase(Type type)
    {
        for (var candidate = type.BaseType; candidate != null && candidate != typeof(object); candidate = candidate.BaseType)
        {
            if (metatables.ContainsKey(candidate))
                return candidate;
        }
        if (type.IsAssignableTo(typeof(IDictionary)) && type != typeof(IDictionary))
            return typeof(IDictionary);
        if (type.IsAssignableTo(typeof(IList)) && type != typeof(IList))
            return typeof(IList);
        return typeof(object);
    }

    object?[] RunScript()
    {
        using var script = host.LoadResource("classes");
        var call = script.Begin();
        lua_pushlightuserdata(call.State, LuaEntry.CallMark);
        LuaEntry.PushFinalizer(call.State, host);
        LuaEntry.PushMember(call.State, host, Keep(&FindType));
        return call.RunForAll()!;
    }

    static int FindType(LuaCall call) => call.Return(call.Host.Classes.Find(call.Get<string>(1)));

    static int ObjectToString(LuaCall call) => call.Return(call.Self<object>().ToString());

    static int ObjectGetType(LuaCall call) => call.Return(call.Self<object>().GetType());
}

/// <summary>A class or enumeration as scripts know it, for lists and checks. Members of base classes stand there.</summary>
public sealed record LuaClass(string Name, Type Type, IReadOnlyList<(LuaMemberKind Kind, string Name)> Members);

public enum LuaMemberKind
{
    /// <summary>Called on an object. "[]" and "[]=" are its indexer, "()" makes it callable.</summary>
    Method,
    Static,
    Constructor,
    Getter,
    Setter,
    StaticGetter,
    StaticSetter,
}

/// <summary>One member of a class as scripts see it.</summary>
/// <param name="arguments">The number of arguments, the object included, of a method that always takes them and has at most one result.</param>
public readonly unsafe struct LuaMember(string name, LuaMemberKind kind, delegate*<LuaCall, int> code, int? arguments = null)
{
    public readonly string Name = name;
    public readonly LuaMemberKind Kind = kind;
    public readonly delegate*<LuaCall, int> Code = code;
    public readonly int? Arguments = arguments;
}

/// <summary>
/// A call from a script into the host. A member reads its arguments, pushes its results and returns their number;
/// an exception becomes a script error. For methods of objects, argument 1 is the object.
/// </summary>
public readonly ref struct LuaCall
{
    internal LuaCall(LuaHost host, nint state)
    {
        Host = host;
        State = state;
    }

    public LuaHost Host { get; }

    internal nint State { get; }

    /// <summary>The number of arguments.</summary>
    public int Count => lua_gettop(State);

    public T Get<T>(int index) => Host.Read<T>(State, index);

    public object? Get(int index, Type type) => Host.ReadAs(State, index, type);

    public bool Fits<T>(int index) => Host.Fits(State, index, typeof(T));

    public T Self<T>() where T : class => Host.Objects.Find(State, 1) as T ?? throw NoSelf<T>();

    /// <summary>Whether an argument stands for a host object that was made unreachable by <see cref="LuaObjects.Release"/>.</summary>
    public bool IsRemoved(int index) => Host.Objects.IsReleased(State, index);

    /// <summary>Gives the only result. What it returns is for the member to return.</summary>
    public int Return<T>(T result)
    {
        if (typeof(T).IsValueType && !typeof(T).IsPrimitive && !typeof(T).IsEnum && Host.Structs.TryReturn(State, result, out int count))
            return count;
        Host.Push(State, result);
        return 1;
    }

    /// <summary>Adds one of several results.</summary>
    public void Push<T>(T result) => Host.Push(State, result);

    /// <summary>Scripts may write nil for an optional argument: without it, another form of the method may fit.</summary>
    public bool DropLastNil()
    {
        if (Count == 0 || lua_type(State, -1) != LuaType.Nil)
            return false;
        Pop(State);
        return true;
    }

    /// <summary>The error when no form of a method takes the arguments.</summary>
    public LuaException NoForm(string name)
    {
        var types = new List<string>();
        for (int i = 1; i <= Count; i++)
            types.Add(Host.DescribeType(State, i));
        return new LuaException($"no form of {name} takes ({string.Join(", ", types)})");
    }

    LuaException NoSelf<T>() => Host.Objects.IsReleased(State, 1)
        ? new LuaException($"this {typeof(T).Name} was removed")
        : Host.Mismatch(State, 1, typeof(T).Name);
}

/// <summary>
/// On a class or enumeration: binds all public members that it declares, or only those that carry the attribute too.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Enum | AttributeTargets.Method
    | AttributeTargets.Constructor | AttributeTargets.Property | AttributeTargets.Field | AttributeTargets.Event)]
public sealed class LuaBoundAttribute : Attribute
{
    /// <summary>A class's name in scripts, which may have dots; without it, the name in C#.</summary>
    public string? Name { get; set; }
}

/// <summary>Keeps a public member from scripts.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Constructor | AttributeTargets.Property
    | AttributeTargets.Field | AttributeTargets.Event)]
public sealed class LuaHiddenAttribute : Attribute;

/// <summary>Binds a type that is not ours, or a generic type with its arguments: <c>[assembly: LuaBind(typeof(Version))]</c>.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public sealed class LuaBindAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;

    public string? Name { get; set; }

    /// <summary>Binds only these members (".ctor" for constructors); without it, all public ones that the type declares.</summary>
    public string[]? Members { get; set; }
}
