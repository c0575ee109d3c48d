using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One copy of a model in the picture, as the graphics card reads it; see model.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    /// <summary>The columns of the matrix into the world.</summary>
    public Vector4 X, Y, Z;

    /// <summary>Scale and offset in the texture.</summary>
    public Vector4 TexturePlace;

    public Colour32 Colour;

    /// <summary>The tint of cloth; its alpha is how grey the whole is.</summary>
    public Colour32 Cloth;

    /// <summary>How far it is dissolved, flashing, turned to stone.</summary>
    public Colour32 Effects;

    /// <summary>Of its joints, among those of all figures.</summary>
    public float Row;

    public void Place(in Matrix4x4 world)
    {
        X = new Vector4(world.M11, world.M21, world.M31, world.M41);
        Y = new Vector4(world.M12, world.M22, world.M32, world.M42);
        Z = new Vector4(world.M13, world.M23, world.M33, world.M43);
    }

    public readonly bool HasEffects => Cloth.A != 0 || Effects != default;
}
