using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Finds and calls marked methods. The table of a class is built once.</summary>
public static class ByName
{
    sealed record Method(MethodInvoker Invoker, Type? Parameter, object? Missing);

    const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Dictionary<string, Method>> Tables = [];

    public static bool Has(Type type, string method) => TableOf(type).ContainsKey(method);

    /// <summary>
    /// False when there is no such method. One without parameters ignores the argument; a missing argument is the
    /// parameter's default. A failure inside is logged and counts as called.
    /// </summary>
    public static bool Call(object target, string name, object? argument)
    {
        if (!TableOf(target.GetType()).TryGetValue(name, out var method))
            return false;
        try
        {
            if (method.Parameter == null)
                method.Invoker.Invoke(target);
            else
                method.Invoker.Invoke(target, argument ?? method.Missing);
        }
        catch (Exception error)
        {
            EngineLog.Failure($"{target.GetType().Name}.{name} failed", error, target);
        }
        return true;
    }

    static Dictionary<string, Method> TableOf(Type type) => Tables.GetOrAdd(type, static type =>
    {
        var table = new Dictionary<string, Method>();
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
        {
            foreach (var method in at.GetMethods(Any))
            {
                if (!method.IsDefined(typeof(ByNameAttribute)) || method.GetParameters().Length > 1)
                    continue;
                var parameter = method.GetParameters().FirstOrDefault()?.ParameterType;
                object? missing = parameter?.IsValueType == true ? Activator.CreateInstance(parameter) : null;
                table.TryAdd(method.Name, new Method(MethodInvoker.Create(method), parameter, missing));
            }
        }
        return table;
    });
}
