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
