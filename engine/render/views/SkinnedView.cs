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
