using Engine.Lua;

namespace Engine;

/// <summary>A shader with values for its properties. Names of properties are those of the shader, letter for letter.</summary>
[LuaBound]
public sealed class Material : EngineObject, ICopiedAsset
{
    const int NoQueue = -1;

    Shader? shader;
    int queue = NoQueue;

    public Material(Shader? shader) => this.shader = shader;

    /// <summary>Without one it is drawn like <see cref="Shader.Usual"/>: a missing shader has been reported already.</summary>
    public Shader? Shader
    {
        get => shader;
        set
        {
            shader = value;
            queue = NoQueue;
            Changes++;
        }
    }

    /// <summary>The shader's queue, unless another is set. A new shader brings its own.</summary>
    public int Queue
    {
        get => queue == NoQueue ? shader?.Queue ?? Shader.SolidQueue : queue;
        set
        {
            queue = value;
            Changes++;
        }
    }

    /// <summary>The property "_Color".</summary>
    public Colour Colour
    {
        get => GetColour("_Color");
        set => Set("_Color", value);
    }

    /// <summary>The property "_MainTex".</summary>
    public Texture? MainTexture
    {
        get => GetTexture("_MainTex");
        set => Set("_MainTex", value);
    }

    internal PropertySet Values { get; private init; } = new();

    /// <summary>Another number after each change of shader or queue.</summary>
    internal int Changes { get; private set; } = 1;

    /// <summary>Whether the shader has the property.</summary>
    public bool Has(string property) => shader?.Has(property) == true;

    public void Set(string property, float value) => Set(property, PropertyKind.Number, new Vector4(value));

    public void Set(string property, Colour value) => Set(property, PropertyKind.Colour, value.ToVector());

    public void Set(string property, Vector4 value) => Set(property, PropertyKind.Vector, value);

    public void Set(string property, Texture? value) =>
        Values.Set(Get(property) with { Kind = PropertyKind.Texture, Vector = Place(property), Texture = value });

    public float GetNumber(string property) => Get(property).Vector.X;

    public Colour GetColour(string property) => Colour.From(Get(property).Vector);

    public Vector4 GetVector(string property) => Get(property).Vector;

    public Texture? GetTexture(string property) => Get(property).Texture.OrNull();

    public Vector2 GetScale(string texture) => Place(texture) is var place ? new Vector2(place.X, place.Y) : default;

    public Vector2 GetOffset(string texture) => Place(texture) is var place ? new Vector2(place.Z, place.W) : default;

    public void SetScale(string texture, Vector2 scale) => SetPlace(texture, Place(texture) with { X = scale.X, Y = scale.Y });

    public void SetOffset(string texture, Vector2 offset) => SetPlace(texture, Place(texture) with { Z = offset.X, W = offset.Y });

    /// <summary>A new material with the same values.</summary>
    public Material Copy() => new(shader) { Name = Name, queue = queue, Values = new PropertySet(Values) };

    EngineObject ICopiedAsset.MakeCopy() => Copy();

    /// <summary>The material's own value, or else the shader's.</summary>
    internal bool TryGet(int property, out PropertyValue value)
    {
        if (Values.TryGet(property, out value))
            return true;
        return shader != null && shader.Defaults.TryGet(property, out value);
    }

    PropertyValue Get(string property)
    {
        int number = PropertyNames.Of(property);
        return TryGet(number, out var value) ? value : new PropertyValue(number, PropertyKind.Number, default);
    }

    void Set(string property, PropertyKind kind, Vector4 value) => Values.Set(new PropertyValue(PropertyNames.Of(property), kind, value));

    Vector4 Place(string texture) => Get(texture) is { Kind: PropertyKind.Texture } value ? value.Vector : PropertyValue.WholeTexture;

    void SetPlace(string texture, Vector4 place) => Values.Set(Get(texture) with { Kind = PropertyKind.Texture, Vector = place });
}
