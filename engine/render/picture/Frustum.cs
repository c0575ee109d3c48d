using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The space that a camera or the sun sees: six planes, and a point is inside when it lies before all of them.</summary>
struct Frustum
{
    [InlineArray(6)]
    struct Sides
    {
        Vector4 first;
    }

    Sides planes;

    /// <param name="view">To a picture with x and y from −1 to 1 and depth from 0 to 1.</param>
    public Frustum(in Matrix4x4 view)
    {
        var x = new Vector4(view.M11, view.M21, view.M31, view.M41);
        var y = new Vector4(view.M12, view.M22, view.M32, view.M42);
        var z = new Vector4(view.M13, view.M23, view.M33, view.M43);
        var w = new Vector4(view.M14, view.M24, view.M34, view.M44);
        (planes[0], planes[1], planes[2], planes[3], planes[4], planes[5]) = (w + x, w - x, w + y, w - y, z, w - z);
    }

    /// <param name="reach">Half the size of the box.</param>
    public readonly bool Sees(Vector3 centre, Vector3 reach)
    {
        foreach (var plane in (ReadOnlySpan<Vector4>)planes)
        {
            var side = new Vector3(plane.X, plane.Y, plane.Z);
            if (Vector3.Dot(side, centre) + plane.W + Vector3.Dot(Vector3.Abs(side), reach) < 0)
                return false;
        }
        return true;
    }
}
