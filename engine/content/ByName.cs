using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Finds and calls marked methods. The table of a class is built once.</summary>
public static class ByName
{
    /// <summary>
    /// A delegate, made at the first call. Reflection alone would compile a stub of its own for each method that is called twice, which
    /// takes milliseconds in the middle of a frame.
    /// </summary>
    sealed class Method(MethodInfo method, Type? parameter, object? missing)
    {
        readonly MethodInvoker invoker = MethodInvoker.Create(method);
        Caller? caller;

        public void Call(object target, object? argument)
        {
            argument = parameter == null ? null : argument ?? missing;
            if ((caller ??= Caller.Of(method, parameter)).Call(target, argument))
                return;
            if (parameter == null)
                invoker.Invoke(target);
            else
                invoker.Invoke(target, argument); // converts numbers
        }
    }

    class Caller
    {
        public static Caller Of(MethodInfo method, Type? parameter) => method.ReturnType != typeof(void) ? new Caller()
            : (Caller)Activator.CreateInstance(parameter == null ? typeof(Plain<>).MakeGenericType(method.DeclaringType!)
                : typeof(WithArgument<,>).MakeGenericType(method.DeclaringType!, parameter), method)!;

        /// <summary>False when the method cannot be called like this.</summary>
        public virtual bool Call(object target, object? argument) => false;
    }

    sealed class Plain<T>(MethodInfo method) : Caller
    {
        readonly Action<T> call = method.CreateDelegate<Action<T>>();

        public override bool Call(object target, object? argument)
        {
            call((T)target);
            return true;
        }
    }

    sealed class WithArgument<T, TArgument>(MethodInfo method) : Caller
    {
        readonly Action<T, TArgument?> call = method.CreateDelegate<Action<T, TArgument?>>();

        public override bool Call(object target, object? argument)
        {
            if (argument is not TArgument && (argument != null || typeof(TArgument).IsValueType))
                return false;
            call((T)target, (TArgument?)argument);
            return true;
        }
    }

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
            method.Call(target, argument);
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
                table.TryAdd(method.Name, new Method(method, parameter, missing));
            }
        }
        return table;
    });
}
