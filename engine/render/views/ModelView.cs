using Engine.Lua;

namespace Engine;

/// <summary>What mesh renderers and skinned ones share.</summary>
public abstract class ModelView : Renderer
{
    /// <summary>Frames without movement after which a thing counts as standing still.</summary>
    const int Settled = 10;

    Mesh? mesh;
    PartLook[] looks = [];
    Matrix4x4 toWorld;
    Vector3 centre, reach;
    int placedVersion = -1, placedFrame;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            if (mesh == value)
                return;
            mesh = value;
            (placedVersion, looks) = (-1, []);
            OnMeshChanged();
        }
    }

    /// <summary>Whether it throws a shadow. Flat things need none.</summary>
    public bool CastsShadow { get; set; } = true;

    [LuaHidden]
    public override Bounds WorldBounds
    {
        get
        {
            FollowTransform();
            return new Bounds(centre - reach, centre + reach);
        }
    }

    /// <summary>How far the model can get beyond its resting mesh, as a part of its size.</summary>
    private protected abstract float Stretch { get; }

    internal ref readonly Matrix4x4 ToWorld => ref toWorld;
    internal Vector3 Centre => centre;

    /// <summary>Half the size of the box around it.</summary>
    internal Vector3 Reach => reach;

    internal bool StandsStill => Clock.Frame - placedFrame > Settled;

    /// <summary>Another number for each place it has stood at.</summary>
    internal int PlaceVersion => placedVersion;

    /// <summary>The looks of all parts of the mesh, brought up to date.</summary>
    internal ReadOnlySpan<PartLook> Looks
    {
        get
        {
            int count = mesh!.Parts.Count;
            if (looks.Length != count)
            {
                looks = new PartLook[count];
                for (int i = 0; i < count; i++)
                    looks[i] = new PartLook();
            }
            var materials = Originals;
            for (int i = 0; i < count; i++)
                looks[i].Refresh(mesh, i, materials.Count == 0 ? null : materials[Math.Min(i, materials.Count - 1)], Overrides);
            return looks;
        }
    }

    /// <summary>The look of a part, as <see cref="Looks"/> last found it.</summary>
    internal PartLook LookAt(int part) => looks[part];

    /// <summary>Where all corners of the mesh are now.</summary>
    internal virtual Vector3[] CornersInWorld()
    {
        FollowTransform();
        var places = new Vector3[mesh!.Vertices.Length];
        for (int i = 0; i < places.Length; i++)
            places[i] = Vector3.Transform(mesh.Vertices[i].Position, toWorld);
        return places;
    }

    internal void FollowTransform()
    {
        if (Transform.Version == placedVersion)
            return;
        if (placedVersion >= 0)
            placedFrame = Clock.Frame;
        placedVersion = Transform.Version;
        toWorld = Transform.ToWorldMatrix;
        var bounds = mesh?.Bounds ?? default;
        centre = Vector3.Transform(bounds.Centre, toWorld);
        var half = bounds.Size * (0.5f + Stretch);
        reach = Vector3.Abs(new Vector3(toWorld.M11, toWorld.M12, toWorld.M13)) * half.X
            + Vector3.Abs(new Vector3(toWorld.M21, toWorld.M22, toWorld.M23)) * half.Y
            + Vector3.Abs(new Vector3(toWorld.M31, toWorld.M32, toWorld.M33)) * half.Z;
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        base.OnCopied(original, copy);
        var view = (ModelView)original;
        (Mesh, CastsShadow) = (view.Mesh, view.CastsShadow);
    }

    private protected virtual void OnMeshChanged() { }
}

/// <summary>Shows a mesh that a skeleton moves. The pose comes from the animator on this object or the nearest one above.</summary>
[InContent, LuaBound]
public sealed class SkinnedView : ModelView
{
    static readonly Matrix4x4[] Joints = new Matrix4x4[Rig.MostJoints];

    Animator? animator;

    private protected override float Stretch => 0.3f;

    /// <summary>Its joints are worked out once for each picture; these tell for which, and where they lie.</summary>
    internal int PictureNumber { get; set; }
    internal int JointStart { get; set; }

    /// <summary>Writes three texels for each joint: the matrix that moves the resting mesh into the world.</summary>
    internal void WriteJoints(Span<Vector4> texels)
    {
        if (!animator.IsAlive())
            FindAnimator();
        var joints = Joints.AsSpan(0, Mesh!.Rig!.JointCount);
        if (animator != null && animator.Rig == Mesh.Rig)
            animator.WritePose(joints);
        else
            joints.Fill(Matrix4x4.Identity);
        for (int i = 0; i < joints.Length; i++)
        {
            var matrix = joints[i] * ToWorld;
            texels[i * 3] = new Vector4(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
            texels[i * 3 + 1] = new Vector4(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
            texels[i * 3 + 2] = new Vector4(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
        }
    }

    internal override Vector3[] CornersInWorld()
    {
        if (Mesh!.Rig is not { } rig)
            return base.CornersInWorld();
        FollowTransform();
        var joints = new Vector4[rig.JointCount * 3];
        WriteJoints(joints);
        var places = new Vector3[Mesh.Vertices.Length];
        for (int i = 0; i < places.Length; i++)
        {
            var vertex = Mesh.Vertices[i];
            var corner = new Vector4(vertex.Position, 1);
            for (int k = 0; k < 32; k += 8)
            {
                int joint = (int)(vertex.Joints >> k & 255) * 3;
                float weight = (vertex.Weights >> k & 255) / 255f;
                places[i] += weight * new Vector3(Vector4.Dot(joints[joint], corner), Vector4.Dot(joints[joint + 1], corner), Vector4.Dot(joints[joint + 2], corner));
            }
        }
        return places;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FindAnimator();
    }

    /// <summary>The animator may have come later than this.</summary>
    protected override void OnFirstFrame() => FindAnimator();

    private protected override void OnMeshChanged() => FindAnimator();

    void FindAnimator()
    {
        animator = null;
        for (var at = Object?.Transform; at != null && animator == null; at = at.Parent)
            animator = at.Object.Get<Animator>();
        if (animator != null && Mesh?.Rig is { } rig)
            animator.Rig = rig;
    }
}

/// <summary>Shows a mesh where the object stands. Equal meshes with equal textures are drawn together, however many there are.</summary>
[InContent, LuaBound]
public sealed class MeshView : ModelView
{
    private protected override float Stretch => 0;
}

/// <summary>
/// Keeps a list of objects that belong together. Drawing joins equal models by itself, so there is nothing to build; hiding
/// the sources is all that can be seen.
/// </summary>
[InContent, LuaBound]
public sealed class MeshCombiner : Component
{
    readonly List<SceneObject> sources = [];

    public bool IsSkinned;

    public int Count => sources.Count;

    public void Add(SceneObject source)
    {
        if (!sources.Contains(source))
            sources.Add(source);
    }

    public void Remove(SceneObject source) => sources.Remove(source);

    public void Clear() => sources.Clear();

    /// <summary>Shows or hides all objects of the list.</summary>
    public void ShowSources(bool shown)
    {
        foreach (var source in sources)
        {
            foreach (var view in source.IsAlive() ? source.AllBelow<ModelView>(inactive: true) : [])
                view.Enabled = shown;
        }
    }
}
