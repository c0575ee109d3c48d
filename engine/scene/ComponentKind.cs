/*
 * Uses reflection to find which hooks a component class overrides, and caches the answer per
 * class, because the lookup is slow and the result cannot change.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Which hooks a component class has, and when they run.</summary>
sealed record ComponentKind(bool HasFirstFrame, bool HasFrame, bool HasLateFrame, bool HearsContacts, RunOrderAttribute Order)
{
    static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = [];
    static readonly RunOrderAttribute Usual = new(0, 0);

    public static ComponentKind Of(Type type) => Kinds.GetOrAdd(type, static type => new ComponentKind(
        Overrides(type, "OnFirstFrame"), Overrides(type, "OnFrame"), Overrides(type, "OnLateFrame"),
        Overrides(type, "OnEntered", typeof(Collider)) || Overrides(type, "OnInside", typeof(Collider)) || Overrides(type, "OnLeft", typeof(Collider)),
        type.GetCustomAttribute<RunOrderAttribute>() ?? Usual));

    /// <summary>
    /// Component has to declare each hook with these parameters: GetMethod gives null for a class
    /// where no such method is found, and this line then throws.
    /// </summary>
    static bool Overrides(Type type, string hook, params Type[] parameters) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, parameters)!.DeclaringType != typeof(Component);
}
