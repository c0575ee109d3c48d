namespace Engine;

// Where it is, in the world and below its parent.
public sealed partial class Transform
{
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
