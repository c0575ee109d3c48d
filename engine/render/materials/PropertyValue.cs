namespace Engine;

enum PropertyKind { Number, Colour, Vector, Texture }

/// <summary>One value of a material. A texture also has a scale and an offset of its own, kept in <paramref name="Vector"/>.</summary>
readonly record struct PropertyValue(int Property, PropertyKind Kind, Vector4 Vector, Texture? Texture = null)
{
    public static readonly Vector4 WholeTexture = new(1, 1, 0, 0);
}
