using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Whatever lives and can be destroyed: scene objects, components, assets. A kept reference stays readable after the end,
/// so ask <see cref="Living.IsAlive"/>, never <c>!= null</c> alone.
/// </summary>
[LuaBound]
public abstract class EngineObject
{
    static int lastId;

    protected EngineObject() => InstanceId = Interlocked.Increment(ref lastId);

    [LuaBound] public virtual string Name { get; set; } = "";

    /// <summary>Above 0, unique and stable.</summary>
    [LuaBound] public int InstanceId { get; }

    public bool IsDestroyed { get; private protected set; }

    /// <summary>Its last hooks run: it can still be used, but not be switched on again.</summary>
    private protected bool IsEnding { get; private set; }

    /// <summary>Until the end of the frame in which the time is over, the object is whole and alive.</summary>
    [LuaBound] public void DestroyLater(float after = 0)
    {
        if (!IsDestroyed)
            Destruction.Add(this, after);
    }

    [LuaBound] public void DestroyNow()
    {
        if (IsDestroyed || IsEnding)
            return;
        IsEnding = true;
        try
        {
            Destroy();
        }
        finally
        {
            IsEnding = false;
        }
    }

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Does the work of <see cref="DestroyNow"/>. Assets release what they hold.</summary>
    protected virtual void Destroy() => IsDestroyed = true;

    /// <summary>True, with one line in the log, when somebody tries to change a destroyed object.</summary>
    private protected bool IsGone([System.Runtime.CompilerServices.CallerMemberName] string member = "")
    {
        if (!IsDestroyed)
            return false;
        EngineLog.Error($"{GetType().Name}.{member} was used on a destroyed object\n{Environment.StackTrace}", Name);
        return true;
    }
}

/// <summary>Destroyed means missing: the two tests for kept references.</summary>
public static class Living
{
    public static bool IsAlive([NotNullWhen(true)] this EngineObject? thing) => thing is { IsDestroyed: false };

    /// <summary>Nothing for a destroyed object, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : EngineObject => thing is { IsDestroyed: false } ? thing : null;
}
