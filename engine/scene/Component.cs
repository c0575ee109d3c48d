using System.Collections.Concurrent;
using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>
/// A part of a scene object. What people get wrong: the constructor must not touch <see cref="Object"/>, which is set after it;
/// <see cref="OnCreated"/> and <see cref="OnEnabled"/> run inside the call that adds the component, before its caller's next
/// line, unless the object is inactive; delayed calls and routines go on while the object is inactive.
/// </summary>
[LuaBound]
public abstract class Component : EngineObject
{
    static long enablings;

    ComponentKind? kind;
    bool enabled = true, isCreated, hasEnded;
    List<Routine>? routines;

    [LuaBound] public SceneObject Object { get; internal set; } = null!;
    [LuaBound] public Transform Transform => Object.Transform;

    public override string Name { get => Object?.Name ?? ""; set => Object.Name = value; }

    [LuaBound] public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsEnding || IsGone())
                return;
            enabled = value;
            Refresh();
        }
    }

    internal ComponentKind Kind => kind ??= ComponentKind.Of(GetType());
    internal bool HasStarted { get; private set; }

    /// <summary>Enabled on an active object.</summary>
    public bool IsOn => Enabling != 0;

    /// <summary>Another number each time it is enabled, 0 while it is not.</summary>
    internal long Enabling { get; private set; }

    /// <summary>Runs the first-frame hook unless it has run. The frame does this by itself before the first per-frame work.</summary>
    public void EnsureStarted()
    {
        if (HasStarted || IsDestroyed)
            return;
        HasStarted = true;
        Guard.Run("The first frame of a component failed", static component => component.OnFirstFrame(), this);
    }

    /// <summary>Calls a marked method once; with 0 in the next frame, never in this one.</summary>
    public void CallLater(string method, float after) => CallEvery(method, after, 0);

    /// <summary>Calls a marked method again and again, once for each period that has passed; a period of 0 makes it a single call.</summary>
    public void CallEvery(string method, float first, float period)
    {
        if (!IsGone())
            DelayedCalls.Add(this, method, first, period);
    }

    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);

    public bool IsCallPending(string? method = null) => DelayedCalls.IsPending(this, method);

    /// <summary>The first stretch runs at once, up to the first wait. The routine ends with the component.</summary>
    public Routine? StartRoutine(IEnumerator steps)
    {
        if (IsGone())
            return null;
        routines ??= [];
        routines.RemoveAll(static routine => routine.IsDone);
        var routine = App.Routines.Run(steps);
        if (!routine.IsDone)
            routines.Add(routine);
        return routine;
    }

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (routines == null)
            return;
        foreach (var routine in routines)
            routine.Stop();
        routines.Clear();
    }

    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    protected virtual void OnFirstFrame() { }

    protected virtual void OnFrame() { }

    protected virtual void OnLateFrame() { }

    protected virtual void OnDisabled() { }

    /// <summary>
    /// Something has reached into a collider of this object, or of one below when a <see cref="Body"/> is here. One of the two
    /// is a trigger. From the next step on follows <see cref="OnInside"/>.
    /// </summary>
    protected virtual void OnEntered(Collider other) { }

    protected virtual void OnInside(Collider other) { }

    /// <summary>The other one has moved away, is disabled or destroyed.</summary>
    protected virtual void OnLeft(Collider other) { }

    protected virtual void OnDestroyed() { }

    /// <summary>Called on a copy before its other hooks, when its public fields are in place: the rest of the state is taken over here.</summary>
    protected internal virtual void OnCopied(Component original, ObjectCopy copy) { }

    internal void CallFrame() => OnFrame();

    internal void CallLateFrame() => OnLateFrame();

    internal void CallContact(Collider other, bool hasEnded, bool isNew)
    {
        if (hasEnded)
            OnLeft(other);
        else if (isNew)
            OnEntered(other);
        else
            OnInside(other);
    }

    /// <summary>Brings the hooks in line with what is switched on.</summary>
    internal void Refresh()
    {
        if (!isCreated && Object.ActiveInScene && !IsDestroyed)
        {
            isCreated = true;
            Guard.Run("The creation of a component failed", static component => component.OnCreated(), this);
        }
        bool running = enabled && !IsDestroyed && Object.ActiveInScene;
        if (running == IsOn)
            return;
        if (running)
        {
            Enabling = ++enablings;
            Hooks.Add(this);
            Guard.Run("Enabling a component failed", static component => component.OnEnabled(), this);
        }
        else
        {
            Enabling = 0;
            Guard.Run("Disabling a component failed", static component => component.OnDisabled(), this);
        }
    }

    /// <summary>The last hook. Until all that ends together has had it, everything in it still counts as alive.</summary>
    internal void SayGoodbye()
    {
        if (isCreated && !hasEnded)
        {
            hasEnded = true;
            Guard.Run("The end of a component failed", static component => component.OnDestroyed(), this);
        }
    }

    internal void EndLife()
    {
        CancelCalls();
        StopAllRoutines();
        IsDestroyed = true;
    }

    protected override void Destroy()
    {
        enabled = false;
        Refresh();
        SayGoodbye();
        EndLife();
        Object.Forget(this);
    }
}

/// <summary>Which hooks a component class has, and when they run.</summary>
sealed record ComponentKind(bool HasFirstFrame, bool HasFrame, bool HasLateFrame, bool HearsContacts, RunOrderAttribute Order)
{
    static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = [];
    static readonly RunOrderAttribute Usual = new(0, 0);

    public static ComponentKind Of(Type type) => Kinds.GetOrAdd(type, static type => new ComponentKind(
        Overrides(type, "OnFirstFrame"), Overrides(type, "OnFrame"), Overrides(type, "OnLateFrame"),
        Overrides(type, "OnEntered", typeof(Collider)) || Overrides(type, "OnInside", typeof(Collider)) || Overrides(type, "OnLeft", typeof(Collider)),
        type.GetCustomAttribute<RunOrderAttribute>() ?? Usual));

    static bool Overrides(Type type, string hook, params Type[] parameters) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, parameters)!.DeclaringType != typeof(Component);
}
