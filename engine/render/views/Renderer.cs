using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Lua;

namespace Engine;

/// <summary>Something of a scene object that can be seen.</summary>
[LuaBound]
public abstract class Renderer : Component
{
    List<Material> materials = [];
    bool ownsMaterials;

    /// <summary>Among clear things of the same queue, higher ones are drawn later.</summary>
    public int SortingOrder;

    /// <summary>Values that count above those of the materials.</summary>
    public Overrides? Overrides { get; set; }

    /// <summary>
    /// The renderer's own materials: the first use copies the shared ones, so a change is seen on this renderer alone.
    /// </summary>
    public List<Material> Materials
    {
        get
        {
            if (!ownsMaterials)
            {
                materials = [.. materials.Select(material => material.Copy())];
                ownsMaterials = true;
            }
            return materials;
        }
        set => Originals = value;
    }

    /// <summary>The materials as they are, shared with whatever else uses them.</summary>
    public List<Material> Originals
    {
        get => materials;
        set
        {
            materials = [.. value];
            ownsMaterials = false;
        }
    }

    /// <summary>Its number among all that are enabled.</summary>
    internal int Place { get; set; }

    /// <summary>The box around it in the world.</summary>
    [LuaHidden]
    public abstract Bounds WorldBounds { get; }

    protected internal override void OnCopied(Component original, ObjectCopy copy)
    {
        var renderer = (Renderer)original;
        Originals = renderer.materials;
        Overrides = renderer.Overrides;
    }

    protected override void OnEnabled() => Renderers.Add(this);

    protected override void OnDisabled() => Renderers.Remove(this);
}

/// <summary>All renderers that are enabled on active objects.</summary>
static class Renderers
{
    static readonly List<Renderer> List = [];

    public static ReadOnlySpan<Renderer> All => CollectionsMarshal.AsSpan(List);

    public static void Add(Renderer renderer)
    {
        renderer.Place = List.Count;
        List.Add(renderer);
    }

    /// <summary>The last one takes the free place, so that a crowd can leave quickly.</summary>
    public static void Remove(Renderer renderer)
    {
        var last = List[^1];
        List[renderer.Place] = last;
        last.Place = renderer.Place;
        List.RemoveAt(List.Count - 1);
    }

    public static void Reset() => List.Clear();
}

/// <summary>
/// How a renderer's material looks, worked out again only when something has changed: what differs from copy to copy goes into
/// the instance, all else into a key that equal looks share.
/// </summary>
sealed class PartLook
{
    static readonly Material Missing = new(Shader.Usual);

    long stamp = -1;
    Texture? searched;

    public Material Material { get; private set; } = Missing;

    /// <summary>Equal for copies that one call can draw.</summary>
    public ulong Key { get; private set; }

    public Instance Instance;

    /// <summary>Shows what stands behind it, so it is drawn from far to near.</summary>
    public bool IsClear { get; private set; }

    /// <summary>Some of it is left out, as between leaves.</summary>
    public bool HasHoles { get; private set; }

    public void Refresh(Mesh mesh, int part, Material? material, Overrides? overrides)
    {
        material = material.OrNull() ?? Missing;
        long now = (uint)HashCode.Combine(mesh.InstanceId, material.InstanceId, material.Changes, material.Values.Version)
            | (long)HashCode.Combine(overrides == null ? 0 : RuntimeHelpers.GetHashCode(overrides), overrides?.Values.Version ?? 0) << 32;
        if (now == stamp)
            return;
        (stamp, Material) = (now, material);
        var shader = material.Shader ?? Shader.Usual;
        Instance.Colour = (Colour32)Colour.From(Get(PropertyNames.Colour, Vector4.One, material, overrides));
        float alpha = Get(PropertyNames.Alpha, Vector4.One, material, overrides).X;
        Instance.Colour = Instance.Colour.Faded(alpha);
        var cloth = Get(PropertyNames.Cloth, Vector4.One, material, overrides) with { W = Get(PropertyNames.Grey, default, material, overrides).X };
        Instance.Cloth = Colour32.From(cloth);
        Instance.Effects = Colour32.From(new Vector4(Get(PropertyNames.Dissolve, default, material, overrides).X,
            Get(PropertyNames.Flash, default, material, overrides).X, Get(PropertyNames.Stone, default, material, overrides).X, 0));
        Instance.TexturePlace = FindTexturePlace(material, overrides);
        IsClear = shader.Blending != Blending.None || Instance.Colour.A < 255;
        var picture = shader.Program == ShaderProgram.Surface ? FindTexture(material, overrides) : null;
        if (picture != searched)
        {
            searched = picture;
            HasHoles = picture is Texture2D { IsDestroyed: false } painted && painted.Holes.IsSeenBy(mesh, mesh.Parts[part]);
        }
        Key = FindKey(mesh, part, shader, material, overrides);
    }

    static Vector4 Get(int property, Vector4 usual, Material material, Overrides? overrides) =>
        overrides != null && overrides.Values.TryGet(property, out var value) || material.TryGet(property, out value) ? value.Vector : usual;

    static Vector4 FindTexturePlace(Material material, Overrides? overrides)
    {
        if (overrides != null && overrides.Values.TryGet(PropertyNames.MainPlace, out var value)
            || material.Values.TryGet(PropertyNames.MainPlace, out value) || material.TryGet(PropertyNames.MainTexture, out value))
            return value.Vector;
        return PropertyValue.WholeTexture;
    }

    static Texture? FindTexture(Material material, Overrides? overrides) =>
        overrides != null && overrides.Values.TryGet(PropertyNames.MainTexture, out var value) || material.TryGet(PropertyNames.MainTexture, out value)
            ? value.Texture
            : null;

    static ulong FindKey(Mesh mesh, int part, Shader shader, Material material, Overrides? overrides)
    {
        ulong key = Mix(Mix(Mix(14695981039346656037, (ulong)mesh.InstanceId), (ulong)part), (ulong)shader.InstanceId);
        key = Mix(key, (ulong)material.Queue);
        key = Mix(key, material.Values);
        return overrides == null ? key : Mix(key, overrides.Values);
    }

    static ulong Mix(ulong key, PropertySet values)
    {
        foreach (ref readonly var value in values.All)
        {
            if (PropertyNames.IsOfInstance(value.Property))
                continue;
            key = Mix(key, (ulong)value.Property);
            if (value.Kind == PropertyKind.Texture)
                key = Mix(key, (ulong)(value.Texture?.InstanceId ?? 0));
            if (value.Property != PropertyNames.MainTexture)
                key = Mix(Mix(key, Bits(value.Vector.X, value.Vector.Y)), Bits(value.Vector.Z, value.Vector.W));
        }
        return key;
    }

    static ulong Bits(float a, float b) => BitConverter.SingleToUInt32Bits(a) | (ulong)BitConverter.SingleToUInt32Bits(b) << 32;

    static ulong Mix(ulong key, ulong value)
    {
        key = (key ^ value) * 0x9E3779B97F4A7C15;
        return key ^ key >> 29;
    }
}
