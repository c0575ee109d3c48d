namespace Engine.Lua;

/// <summary>A class or enumeration as scripts know it, for lists and checks. Members of base classes stand there.</summary>
public sealed record LuaClass(string Name, Type Type, IReadOnlyList<(LuaMemberKind Kind, string Name)> Members);
