using Engine.Lua;

namespace Engine;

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
