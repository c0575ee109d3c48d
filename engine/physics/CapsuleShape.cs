using Engine.Lua;

namespace Engine;

/// <summary>An upright capsule. Its height includes the round ends.</summary>
[InContent, LuaBound]
public class CapsuleShape : RoundShape
{
    public float Height
    {
        get;
        set
        {
            field = value;
            Reshape();
        }
    } = 2;

    private protected override float HalfLine => Height / 2;
}
