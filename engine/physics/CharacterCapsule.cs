using Engine.Lua;

namespace Engine;

/// <summary>The capsule of a unit that walks. It can be hit, and never holds back a position that somebody sets.</summary>
[InContent, LuaBound]
public sealed class CharacterCapsule : CapsuleShape
{
    /// <summary>Units are set on the ground by rays and not pushed against it, so their capsules never notice it.</summary>
    public bool IsGrounded => false;
}
