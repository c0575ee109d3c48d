using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Place, rotation and scale of a scene object, and its position in the tree. Scale never skews: a turned child keeps its right angles.</summary>
[LuaBound]
public sealed class Transform : EngineObject
{
    readonly List<Transform> children = [];

    internal Transform(SceneObject owner) => Object = owner;

    [LuaBound] public SceneObject Object { get; }
    public override string Name { get => Object?.Name ?? ""; set => Object.Name = value; }
    /// <summary>Nothing at the top of a scene.</summary>
    [LuaBound] public Transform? Parent { get; private set; }
    public Transform Root => Parent?.Root ?? this;
    /// <summary>Only its own children, not theirs.</summary>
    [LuaBound] public int ChildCount => children.Count;
    internal ReadOnlySpan<Transform> Children => CollectionsMarshal.AsSpan(children);

    /// <summary>Counted from 0.</summary>
    [LuaBound] public Transform Child(int index) => children[index];

    /// <summary>Place among its siblings.</summary>
    public int Index => Parent?.children.IndexOf(this) ?? 0;

    /// <summary>Puts it below another; without one at the top of the scene.</summary>
    /// <param name="keepWorld">Stays where it is in the world; otherwise its local values hold below the new parent.</param>
    [LuaBound] public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent || IsGone())
            return;
        if (parent?.IsDestroyed == true || parent != null && parent.IsBelow(this))
        {
            EngineLog.Error($"\"{Name}\" cannot be put below \"{parent.Name}\", which is destroyed or stands below it", this);
            return;
        }
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        Detach();
        Parent = parent;
        if (parent != null)
        {
            Scenes.Forget(Object);
            parent.children.Add(this);
        }
        else
        {
            Scenes.Place(Object, Scenes.Active);
        }
        MarkMoved();
        if (keepWorld)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = parent == null ? scale : Divide(scale, parent.WorldScale);
        }
        Object.Refresh();
    }

    /// <summary>A child by its name, or by a path "a/b"; inactive ones too.</summary>
    [LuaBound] public Transform? Find(string path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var child in children)
        {
            if (name.SequenceEqual(child.Name) && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>This one and all below it, depth first. "Active" is judged from here downwards, whatever stands above.</summary>
    public IEnumerable<Transform> Walk(bool inactive = true)
    {
        yield return this;
        for (int i = 0; i < children.Count; i++)
        {
            if (!inactive && !children[i].Object.Active)
                continue;
            foreach (var below in children[i].Walk(inactive))
                yield return below;
        }
    }

    /// <summary>Puts it before its siblings.</summary>
    [LuaBound] public void MakeFirst() => MoveTo(0);

    /// <summary>Gives it another place among its siblings, from 0.</summary>
    [LuaBound] public void MoveTo(int index)
    {
        if (Parent == null || IsGone())
            return;
        Parent.children.Remove(this);
        Parent.children.Insert(Math.Clamp(index, 0, Parent.children.Count), this);
    }

    public bool IsBelow(Transform other)
    {
        for (var at = this; at != null; at = at.Parent)
        {
            if (at == other)
                return true;
        }
        return false;
    }

    internal void Detach()
    {
        Parent?.children.Remove(this);
        Parent = null;
    }

    /// <summary>Where it was stays readable. Parent and children let go of each other, or one kept reference would hold a whole scene.</summary>
    internal void EndLife()
    {
        Update();
        IsDestroyed = true;
        foreach (var child in children)
            child.Parent = null;
        children.Clear();
    }

    protected override void Destroy() => Object.DestroyNow();

    static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    Vector3 localPosition, localScale = Vector3.One, worldPosition, worldScale = Vector3.One;
    Quaternion localRotation = Quaternion.Identity, worldRotation = Quaternion.Identity;
    SetAngles localAngles = new(Vector3.Zero, Quaternion.Identity), worldAngles = new(Vector3.Zero, Quaternion.Identity);
    bool isStale;

    /// <summary>Angles as they were set, good as long as the rotation is the one they gave.</summary>
    readonly record struct SetAngles(Vector3 Angles, Quaternion Rotation)
    {
        public Vector3 For(Quaternion rotation) => rotation == Rotation ? Angles : Engine.Angles.FromRotation(rotation);
    }

    /// <summary>Another number after each movement of this object or one above it.</summary>
    public int Version { get; private set; }

    /// <summary>Raised at the first movement after somebody has read where the object is.</summary>
    internal event Action? Moved;

    /// <summary>As seen from the parent.</summary>
    [LuaBound] public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (value == localPosition || IsGone())
                return;
            localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>As seen from the parent.</summary>
    [LuaBound] public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (value == localRotation || IsGone())
                return;
            localRotation = value;
            MarkMoved();
        }
    }

    /// <summary>As seen from the parent.</summary>
    [LuaBound] public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (value == localScale || IsGone())
                return;
            localScale = value;
            MarkMoved();
        }
    }

    /// <summary>In the world.</summary>
    [LuaBound] public Vector3 Position
    {
        get
        {
            Update();
            return worldPosition;
        }
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    /// <summary>In the world.</summary>
    [LuaBound] public Quaternion Rotation
    {
        get
        {
            Update();
            return worldRotation;
        }
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    /// <summary>Its own and that of all above it.</summary>
    [LuaBound] public Vector3 WorldScale
    {
        get
        {
            Update();
            return worldScale;
        }
    }

    /// <summary>Degrees; what was set reads back exactly, brought into 0 ≤ a &lt; 360.</summary>
    [LuaBound] public Vector3 LocalEuler
    {
        get => localAngles.For(localRotation);
        set
        {
            LocalRotation = Angles.ToRotation(value);
            localAngles = new SetAngles(Angles.Wrap(value), localRotation);
        }
    }

    /// <summary>Degrees in the world.</summary>
    /// <inheritdoc cref="LocalEuler"/>
    [LuaBound] public Vector3 Euler
    {
        get => Parent == null ? LocalEuler : worldAngles.For(Rotation);
        set
        {
            if (Parent == null)
            {
                LocalEuler = value;
                return;
            }
            Rotation = Angles.ToRotation(value);
            worldAngles = new SetAngles(Angles.Wrap(value), Rotation);
        }
    }

    /// <summary>Its x axis in the world.</summary>
    [LuaBound] public Vector3 Right { get => Vector3.Transform(Vector3.UnitX, Rotation); }
    /// <summary>Its y axis in the world.</summary>
    [LuaBound] public Vector3 Up { get => Vector3.Transform(Vector3.UnitY, Rotation); }
    /// <summary>Its z axis in the world. Setting it turns the object.</summary>
    [LuaBound] public Vector3 Forward { get => Vector3.Transform(Vector3.UnitZ, Rotation); set => Rotation = Maths.Facing(value); }

    /// <summary>From local points to points in the world, for drawing.</summary>
    public Matrix4x4 ToWorldMatrix =>
        Matrix4x4.CreateScale(WorldScale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);

    /// <summary>Moves it on, in world units.</summary>
    /// <param name="ownAxes">The way is counted along its own axes, not the world's.</param>
    [LuaBound] public void Move(Vector3 by, bool ownAxes) => Position += ownAxes ? Vector3.Transform(by, Rotation) : by;

    /// <summary>Turns its z axis to a point in the world.</summary>
    [LuaBound] public void LookAt(Vector3 point) => Rotation = Maths.Facing(point - Position);

    /// <summary>Where a point lies in the world that is seen from here.</summary>
    [LuaBound] public Vector3 ToWorld(Vector3 point)
    {
        Update();
        return worldPosition + Vector3.Transform(point * worldScale, worldRotation);
    }

    /// <summary>Where a point of the world lies, as seen from here.</summary>
    [LuaBound] public Vector3 ToLocal(Vector3 point)
    {
        Update();
        return Divide(Vector3.Transform(point - worldPosition, Quaternion.Conjugate(worldRotation)), worldScale);
    }

    /// <summary>All that is local, with the angles as they were set.</summary>
    internal void TakePlaceOf(Transform other)
    {
        (localPosition, localRotation, localScale, localAngles) = (other.localPosition, other.localRotation, other.localScale, other.localAngles);
        MarkMoved();
    }

    void MarkMoved()
    {
        if (isStale)
            return;
        isStale = true;
        Version++;
        Moved?.Invoke();
        foreach (var child in children)
            child.MarkMoved();
    }

    /// <summary>World values are worked out when somebody asks, for this object and those above it.</summary>
    void Update()
    {
        if (!isStale)
            return;
        isStale = false;
        if (Parent == null)
        {
            (worldPosition, worldRotation, worldScale) = (localPosition, localRotation, localScale);
            return;
        }
        worldPosition = Parent.ToWorld(localPosition);
        worldRotation = Parent.worldRotation * localRotation;
        worldScale = Parent.worldScale * localScale;
    }
}
