using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Named values that the tasks of a tree share with each other and with the game. A name that was asked for once keeps its
/// place, so that a task looks it up a single time.
/// </summary>
public sealed class Blackboard
{
    readonly Dictionary<string, Variable> variables = [];

    /// <summary>Makes the variable when it is new. Nothing takes it away.</summary>
    public void Set<T>(string name, T value) => Find(name).Set(value);

    /// <summary>A value of another type is as good as none, and so is an object that was destroyed.</summary>
    public bool TryGet<T>(string name, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        return variables.TryGetValue(name, out var variable) && variable.TryGet(out value);
    }

    public bool Has(string name) => TryGet<object>(name, out _);

    public void Remove(string name)
    {
        if (variables.TryGetValue(name, out var variable))
            variable.IsSet = false;
    }

    public void Clear()
    {
        foreach (var variable in variables.Values)
            variable.IsSet = false;
    }

    /// <summary>Moves all that the other one holds to this one.</summary>
    internal void TakeOver(Blackboard other)
    {
        foreach (var (name, variable) in other.variables)
        {
            if (variable.IsSet)
                Find(name).TakeOver(variable);
        }
        other.Clear();
    }

    internal Variable Find(string name)
    {
        if (!variables.TryGetValue(name, out var variable))
            variables[name] = variable = new Variable();
        return variable;
    }

    /// <summary>Numbers, flags and vectors stand in a box that is written again and again, so setting them allocates nothing.</summary>
    internal sealed class Variable
    {
        object? content;

        public bool IsSet { get; set; }

        /// <summary>Makes the box ahead of the first value.</summary>
        public void Prepare<T>() => content ??= new StrongBox<T>();

        /// <summary>Each keeps a box to write to.</summary>
        public void TakeOver(Variable other)
        {
            (content, other.content) = (other.content, content as IStrongBox);
            (IsSet, other.IsSet) = (true, false);
        }

        public void Set<T>(T value)
        {
            IsSet = typeof(T).IsValueType || value != null;
            if (!typeof(T).IsValueType)
                content = value;
            else if (content is StrongBox<T> box)
                box.Value = value;
            else
                content = new StrongBox<T>(value);
        }

        public bool TryGet<T>([MaybeNullWhen(false)] out T value)
        {
            object? found = IsSet ? content : null;
            if (typeof(T).IsValueType && found is StrongBox<T> box)
            {
                value = box.Value!;
                return true;
            }
            if (!typeof(T).IsValueType && found is IStrongBox any)
                found = any.Value;
            bool isThere = found is T && found is not EngineObject { IsDestroyed: true };
            value = isThere ? (T)found! : default;
            return isThere;
        }
    }
}

/// <summary>A setting of a task that content fixes, or binds to a variable of the tree's blackboard: <c>targetPos=$MoveTargetPos</c>.</summary>
public abstract class Param
{
    /// <summary>Before the name of a variable that all trees share.</summary>
    const string Shared = "global.";

    /// <summary>The name of the variable; nothing when the value is fixed.</summary>
    public string? Variable { get; private set; }

    private protected Blackboard.Variable? Place { get; private set; }

    internal static Param ToVariable(Type type, string name)
    {
        var made = (Param)Activator.CreateInstance(type)!;
        made.Variable = name;
        return made;
    }

    internal static Param ToValue(Type type, object? value)
    {
        var made = (Param)Activator.CreateInstance(type)!;
        made.Fix(value);
        return made;
    }

    private protected abstract void Fix(object? value);

    private protected abstract void Prepare(Blackboard.Variable place);

    internal void Bind(Blackboard board)
    {
        if (Variable == null)
            return;
        Place = Variable.StartsWith(Shared, StringComparison.Ordinal) ? Trees.Global.Find(Variable[Shared.Length..]) : board.Find(Variable);
        Prepare(Place);
    }
}

/// <summary>
/// Stands for the variable that it is bound to, both for whoever reads and for whoever writes. A variable that holds nothing, or something else than
/// a <typeparamref name="T"/>, reads as zero, false or nothing.
/// </summary>
public sealed class Param<T> : Param
{
    T? own;

    public Param() { }

    public Param(T? value) => own = value;

    public T? Value
    {
        get
        {
            if (Place == null)
                return !typeof(T).IsValueType && own is EngineObject { IsDestroyed: true } ? default : own;
            return Place.TryGet(out T? value) ? value : default;
        }
        set
        {
            if (Place == null)
                own = value;
            else
                Place.Set(value);
        }
    }

    /// <summary>Only objects, lists and texts can be missing; a number, flag or vector never is.</summary>
    public bool IsMissing => Value is null;

    private protected override void Fix(object? value) => own = (T?)value;

    private protected override void Prepare(Blackboard.Variable place)
    {
        if (typeof(T).IsValueType)
            place.Prepare<T>();
    }

    public override string ToString() => Variable ?? $"{own}";
}
