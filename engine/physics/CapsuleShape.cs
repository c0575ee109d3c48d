using Engine.Lua;

namespace Engine;

/// <summary>An upright capsule. Its height includes the round ends.</summary>
[InContent, LuaBound]
public class CapsuleShape : RoundShape
{
    float height = 2;

    public float Height
    {
        get => height;
        set
        {
            height = value;
            Reshape();
        }
    }

    private protected override float HalfLine => height / 2;

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        base.OnCopied(original, copy);
        Height = ((CapsuleShape)original).height;
    }
}
