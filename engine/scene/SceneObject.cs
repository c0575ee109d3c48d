using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A thing in a scene: a name, a place (<see cref="Transform"/>), a switch, and components that make it what it is.</summary>
[LuaBound]
public sealed class SceneObject : EngineObject
{
    public const string Untagged = "Untagged";

    readonly List<Component> components = [];

    /// <summary>Stands in the active scene, or below a parent, at the origin.</summary>
    [LuaBound] public SceneObject(string name, Transform? parent = null) : this(name, isTemplate: false)
    {
        if (parent != null)
            Transform.SetParent(parent, keepWorld: false);
        else
            Scenes.Place(this, Scenes.Active);
    }

    SceneObject(string name, bool isTemplate)
    {
        Name = name;
        Transform = new Transform(this);
        IsTemplate = isTemplate;
        ActiveInScene = !isTemplate;
    }

    [LuaBound] public Transform Transform { get; }
    [LuaBound] public string Tag { get; set; } = Untagged;
    /// <summary>From 0 to 31: which cameras see it and which rays meet it.</summary>
    [LuaBound] public int Layer { get; set; }
    /// <summary>Its own switch: below an object that is off, nothing is there whatever it says.</summary>
    [LuaBound] public bool Active { get; private set; } = true;
    /// <summary>It is switched on, and all above it.</summary>
    [LuaBound] public bool ActiveInScene { get; private set; }
    public IReadOnlyList<Component> Components => components;

    /// <summary>An asset that only serves to be copied: nothing in it is ever active.</summary>
    public bool IsTemplate { get; private set; }

    /// <summary>The scene of a root object; none for templates and objects below others.</summary>
    internal Scene? Scene { get; set; }

    public static SceneObject NewTemplate(string name) => new(name, isTemplate: true);

    [LuaBound] public void SetActive(bool on)
    {
        if (Active == on || IsEnding || IsGone())
            return;
        Active = on;
        Refresh();
    }

    /// <summary>Keeps the object when another scene is loaded; for objects without a parent.</summary>
    [LuaBound] public void KeepAcrossScenes()
    {
        if (!IsGone())
            Scenes.Place(Transform.Root.Object, Scenes.Kept);
    }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    /// <summary>Adds a component that content may name; an unknown name is the caller's error.</summary>
    [LuaBound] public Component Add(string className) => Add(ContentTypes.Find(className) is { } type && type.IsAssignableTo(typeof(Component))
        ? type
        : throw new ArgumentException($"There is no component \"{className}\"."));

    [LuaBound] public Component Add(Type type)
    {
        if (!type.IsSubclassOf(typeof(Component)) || type.IsAbstract)
            throw new ArgumentException($"{type.Name} is no component that can be added.");
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        return component;
    }

    /// <summary>The first component of this class; nothing when there is none.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    [LuaBound] public Component? Get(string className)
    {
        foreach (var component in components)
        {
            if (ContentTypes.NameOf(component.GetType()) == className)
                return component;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public List<T> All<T>() where T : class => [.. components.OfType<T>()];

    /// <summary>The first one on this object or below it, depth first.</summary>
    public T? Below<T>(bool inactive = false) where T : class
    {
        foreach (var transform in Transform.Walk(inactive))
        {
            if (transform.Object.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    public List<T> AllBelow<T>(bool inactive = false) where T : class =>
        [.. Transform.Walk(inactive).SelectMany(transform => transform.Object.components.OfType<T>())];

    /// <summary>A copy of the whole subtree, named "… (Clone)" without the blank. Fields are in place before its hooks run.</summary>
    [LuaBound] public SceneObject Copy(Vector3? position = null, Quaternion? rotation = null, Transform? parent = null) =>
        ObjectCopy.Make(this, position, rotation, parent);

    /// <summary>Calls the marked method on every component, enabled or not, and tells how many had it.</summary>
    [LuaBound] public int Send(string method, object? argument = null, bool required = false)
    {
        int count = 0;
        for (int i = 0; i < components.Count; i++)
        {
            if (ByName.Call(components[i], method, argument))
                count++;
        }
        if (required && count == 0)
            EngineLog.Error($"Nothing on the object answers to \"{method}\"", this);
        return count;
    }

    internal void Attach(Component component)
    {
        if (!IsTemplate)
            App.RequireMainThread("SceneObject.Add");
        component.Object = this;
        if (IsGone(nameof(Add)))
            return;
        components.Add(component);
        component.Refresh();
    }

    internal void Forget(Component component) => components.Remove(component);

    /// <summary>A copy is a template until its fields and its place are set, so that its hooks find them.</summary>
    internal void EndTemplate()
    {
        IsTemplate = false;
        Refresh();
    }

    /// <summary>Works out whether the object is active and tells its components and children when that has changed.</summary>
    internal void Refresh()
    {
        bool active = Active && !IsTemplate && !IsDestroyed && (Transform.Parent == null || Transform.Parent.Object.ActiveInScene);
        if (active == ActiveInScene)
            return;
        ActiveInScene = active;
        // A hook may take anybody out of the lists. Then they are gone through again: whoever knows already is not told twice.
        for (int i = 0; i < components.Count && ActiveInScene == active; i++)
        {
            var component = components[i];
            component.Refresh();
            if (i >= components.Count || components[i] != component)
                i = -1;
        }
        for (int i = 0; i < Transform.ChildCount && ActiveInScene == active; i++)
        {
            var child = Transform.Child(i);
            child.Object.Refresh();
            if (i >= Transform.ChildCount || Transform.Child(i) != child)
                i = -1;
        }
    }

    protected override void Destroy()
    {
        if (!IsTemplate)
            App.RequireMainThread("SceneObject.DestroyNow");
        Active = false;
        Refresh();
        SayGoodbye();
        EndLife();
        Transform.Detach();
        Scenes.Forget(this);
    }

    void SayGoodbye()
    {
        foreach (var component in components.ToArray())
            component.SayGoodbye();
        foreach (var child in Transform.Children.ToArray())
        {
            if (child.Parent == Transform)
                child.Object.SayGoodbye();
        }
    }

    void EndLife()
    {
        foreach (var component in components)
            component.EndLife();
        foreach (var child in Transform.Children)
            child.Object.EndLife();
        IsDestroyed = true;
        Transform.EndLife();
    }
}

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

    /// <summary>Ends it within this call.</summary>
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
