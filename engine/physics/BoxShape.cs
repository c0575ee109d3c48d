using Engine.Lua;

namespace Engine;

[InContent, LuaBound]
public sealed class BoxShape : Collider
{
    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = Vector3.One;

    public Vector3 Centre
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    }

    Vector3 HalfSize => Vector3.Abs(Size * Transform.WorldScale) / 2;

    /// <summary>A box without height is a plane, which rays meet all the same.</summary>
    internal override float Strike(Vector3 from, Vector3 direction)
    {
        var back = Quaternion.Conjugate(Transform.Rotation);
        var start = Vector3.Transform(from - Transform.ToWorld(Centre), back);
        return Bounds.Around(Vector3.Zero, HalfSize * 2).Crosses(start, Vector3.Transform(direction, back), out float enter, out _) ? enter : -1;
    }

    private protected override void Measure()
    {
        if (Hull.Length == 0)
            Hull = new Vector3[8];
        Margin = Skin;
        var place = Transform.ToWorld(Centre);
        var inner = Bounds.Around(Vector3.Zero, Vector3.Max(HalfSize - new Vector3(Skin), Vector3.Zero) * 2);
        for (int i = 0; i < 8; i++)
            Hull[i] = place + Vector3.Transform(inner.Corner(i), Transform.Rotation);
    }
}
