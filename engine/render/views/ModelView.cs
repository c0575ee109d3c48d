using Engine.Lua;

namespace Engine;

/// <summary>What mesh renderers and skinned ones share.</summary>
public abstract class ModelView : Renderer
{
    Mesh? mesh;

    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            if (mesh == value)
                return;
            mesh = value;
            OnMeshChanged();
        }
    }

    /// <summary>Whether it throws a shadow. Flat things need none.</summary>
    public bool CastsShadow { get; set; } = true;

    /// <summary>How far the model can reach beyond its resting mesh, as a part of its size.</summary>
    private protected abstract float Reach { get; }

    [LuaHidden]
    public override Bounds WorldBounds
    {
        get
        {
            if (mesh == null)
                return new Bounds(Transform.Position, Transform.Position);
            var matrix = Transform.ToWorldMatrix;
            var centre = Vector3.Transform(mesh.Bounds.Centre, matrix);
            var half = mesh.Bounds.Size * (0.5f + Reach);
            var reach = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
                + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
                + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
            return new Bounds(centre - reach, centre + reach);
        }
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        base.OnCopied(original, copy);
        var view = (ModelView)original;
        (Mesh, CastsShadow) = (view.Mesh, view.CastsShadow);
    }

    private protected virtual void OnMeshChanged() { }
}
