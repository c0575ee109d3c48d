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
