using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Engine.Lua;

namespace Engine;

// A look and its settings, by numbers for their names.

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

    /// <summary>0 for an unknown property.</summary>
    public float GetNumber(string property) => Get(property).Vector.X;

    /// <summary>Black and clear for an unknown property.</summary>
    public Colour GetColour(string property) => Colour.From(Get(property).Vector);

    public Vector4 GetVector(string property) => Get(property).Vector;

    /// <summary>Nothing for an unknown property.</summary>
    public Texture? GetTexture(string property) => Get(property).Texture.OrNull();

    /// <summary>How often a picture repeats over the model.</summary>
    public Vector2 GetScale(string texture) => Place(texture) is var place ? new Vector2(place.X, place.Y) : default;

    /// <summary>How far a picture is moved over the model, in parts of its size.</summary>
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

    /// <summary>Whether a value is set here.</summary>
    public bool Has(string property) => Values.TryGet(PropertyNames.Of(property), out _);

    /// <summary>0 when none is set.</summary>
    public float GetNumber(string property) => Get(property).X;

    public Colour GetColour(string property) => Colour.From(Get(property));

    public Vector4 GetVector(string property) => Get(property);

    /// <summary>Nothing when none is set.</summary>
    public Texture? GetTexture(string property) =>
        Values.TryGet(PropertyNames.Of(property), out var value) ? value.Texture : null;

    public void Clear() => Values.Clear();

    Vector4 Get(string property) => Values.TryGet(PropertyNames.Of(property), out var value) ? value.Vector : default;
}

/// <summary>A handful of values, searched from the first: materials have few.</summary>
sealed class PropertySet
{
    readonly List<PropertyValue> values = [];

    public PropertySet() { }

    public PropertySet(PropertySet original)
    {
        values.AddRange(original.values);
        Version = original.Version;
    }

    /// <summary>Another number after each change.</summary>
    public int Version { get; private set; } = 1;

    public ReadOnlySpan<PropertyValue> All => CollectionsMarshal.AsSpan(values);

    public bool TryGet(int property, out PropertyValue value)
    {
        foreach (ref readonly var candidate in All)
        {
            if (candidate.Property == property)
            {
                value = candidate;
                return true;
            }
        }
        value = default;
        return false;
    }

    public void Set(in PropertyValue value)
    {
        for (int i = 0; i < values.Count; i++)
        {
            if (values[i].Property != value.Property)
                continue;
            if (values[i] == value)
                return;
            values[i] = value;
            Version++;
            return;
        }
        values.Add(value);
        Version++;
    }

    public void Clear()
    {
        if (values.Count == 0)
            return;
        values.Clear();
        Version++;
    }
}

enum PropertyKind { Number, Colour, Vector, Texture }

/// <summary>One value of a material. A texture also has a scale and an offset of its own, kept in <paramref name="Vector"/>.</summary>
readonly record struct PropertyValue(int Property, PropertyKind Kind, Vector4 Vector, Texture? Texture = null)
{
    public static readonly Vector4 WholeTexture = new(1, 1, 0, 0);
}

/// <summary>Numbers for the names of material properties, so that drawing compares no text. Those below are used by the engine itself.</summary>
static class PropertyNames
{
    static readonly ConcurrentDictionary<string, int> Numbers = [];
    static int last;

    public static readonly int
        Colour = Of("_Color"), MainTexture = Of("_MainTex"), MainPlace = Of("_MainTexScaleOffset"), Cloth = Of("_Cloth"),
        Grey = Of("_Grey"), Dissolve = Of("_Dissolve"), Flash = Of("_Flash"), Stone = Of("_Stone"), StoneTexture = Of("_ShiHua_Tex"),
        Alpha = Of("_Alpha"), Behind = Of("_Behind"), Wind = Of("_Wind"), OneSided = Of("_OneSided"),
        StencilComparison = Of("Stencil Comparison");

    /// <summary>Whether equal models may differ in it and are still drawn together.</summary>
    public static bool IsOfInstance(int property) => property == Colour || property == MainPlace || property == Cloth || property == Grey
        || property == Dissolve || property == Flash || property == Stone || property == Alpha;

    public static int Of(string name) => Numbers.GetOrAdd(name, static _ => Interlocked.Increment(ref last));

    public static string NameOf(int property) => Numbers.First(pair => pair.Value == property).Key;
}
