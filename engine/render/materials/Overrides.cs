using Engine.Lua;

namespace Engine;

/// <summary>Values for one renderer that count above those of its materials.</summary>
[LuaBound]
public sealed class Overrides
{
    internal PropertySet Values { get; } = new();

    public void Set(string property, float value) =>
        Values.Set(new PropertyValue(PropertyNames.Of(property), PropertyKind.Number, new Vector4(value)));

    public void Set(string property, Colour value) =>
        Values.Set(new PropertyValue(PropertyNames.Of(property), PropertyKind.Colour, value.ToVector()));

    public void Set(string property, Vector4 value) =>
        Values.Set(new PropertyValue(PropertyNames.Of(property), PropertyKind.Vector, value));

    public void Set(string property, Texture value) =>
        Values.Set(new PropertyValue(PropertyNames.Of(property), PropertyKind.Texture, PropertyValue.WholeTexture, value));

    public bool Has(string property) => Values.TryGet(PropertyNames.Of(property), out _);

    public float GetNumber(string property) => Get(property).X;

    public Colour GetColour(string property) => Colour.From(Get(property));

    public Vector4 GetVector(string property) => Get(property);

    public Texture? GetTexture(string property) =>
        Values.TryGet(PropertyNames.Of(property), out var value) ? value.Texture : null;

    public void Clear() => Values.Clear();

    Vector4 Get(string property) => Values.TryGet(PropertyNames.Of(property), out var value) ? value.Vector : default;
}
