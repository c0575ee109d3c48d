using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Place, rotation and scale of a scene object, and its position in the tree. Scale never skews: a turned child keeps its right angles.</summary>
[LuaBound]
public sealed partial class Transform : EngineObject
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
}
