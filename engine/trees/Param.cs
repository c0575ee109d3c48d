namespace Engine;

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
