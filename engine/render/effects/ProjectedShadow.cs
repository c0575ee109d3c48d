using Engine.Lua;

namespace Engine;

// Small helps that content hangs on its objects.

/// <summary>
/// Lets what its camera's mask sees throw shadows, away from the sun of the scene. It stands below the main camera, on an
/// object with a camera of its own, which draws nothing else. Without its texture there are no shadows.
/// </summary>
[InContent, LuaBound]
public sealed class ProjectedShadow : Component
{
    /// <summary>In pixels; a change counts from the next CreateTexture on.</summary>
    public int TextureWidth = 1024, TextureHeight = 1024;

    /// <summary>Points taken for each place; more are softer.</summary>
    public int Samples = 2;

    /// <summary>Together they say how soft the edges are.</summary>
    public int BlurLevel = 1;
    public float BlurSize = 1;

    static readonly List<ProjectedShadow> List = [];

    /// <summary>None until it is created.</summary>
    public RenderTexture? Texture { get; set; }

    public void CreateTexture()
    {
        ReleaseTexture();
        Texture = new RenderTexture(TextureWidth, TextureHeight) { Name = "Shadow" };
        if (Object.Get<Camera>() is { } camera)
            camera.Target = Texture;
    }

    public void ReleaseTexture()
    {
        if (Texture.OrNull() is { } texture)
            texture.DestroyNow();
        Texture = null;
        if (Object.Get<Camera>() is { } camera)
            camera.Target = null;
    }

    /// <summary>The one below a camera, while it has its texture.</summary>
    internal static ProjectedShadow? For(Camera camera)
    {
        foreach (var shadow in List)
        {
            if (shadow.Texture.IsAlive() && shadow.Transform.IsBelow(camera.Transform))
                return shadow;
        }
        return null;
    }

    /// <summary>The layers that throw shadows: those of its own camera.</summary>
    internal int Mask(Camera camera) => (Object.Get<Camera>() ?? camera).Mask;

    internal static void Reset() => List.Clear();

    protected override void OnEnabled() => List.Add(this);

    protected override void OnDisabled() => List.Remove(this);

    protected override void OnCreated()
    {
        if (Texture == null)
            CreateTexture();
    }

    protected override void OnDestroyed() => ReleaseTexture();
}

/// <summary>Shows a value from 0 to 1 as a bar that faces the camera.</summary>
[InContent, LuaBound]
public sealed class HealthBar : Component
{
    static readonly Mesh Strip = new("HealthBar",
        [
            new Vertex(new Vector3(0, -0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(0, 0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(1, 0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
            new Vertex(new Vector3(1, -0.5f, 0), -Vector3.UnitZ, Vector2.Zero, Colour32.White),
        ],
        [0, 1, 2, 0, 2, 3]);

    float value = 1;

    /// <summary>Width and height.</summary>
    public Vector2 Size = new(1, 0.12f);

    /// <summary>Its colours when it is full, when it is nearly empty, and where it is empty.</summary>
    public Colour Full = new(0.45f, 0.85f, 0.35f), Low = new(0.95f, 0.4f, 0.25f), Ground = new(0, 0, 0, 0.6f);

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => value;
        set => this.value = Math.Clamp(value, 0, 1);
    }

    protected internal override void OnCopied(Component original, ObjectCopy copy) => Value = ((HealthBar)original).Value;

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
        Show("ground", 1, Ground, 0);
        Show("filled", value, value > 0.4f ? Full : Low, 1);
    }

    void Show(string name, float part, Colour colour, int order)
    {
        // a copy of a bar has the strips already
        var strip = Transform.Find(name) ?? new SceneObject(name, Transform).Transform;
        var view = strip.Object.GetOrAdd<MeshView>();
        if (view.Mesh == null)
        {
            var shader = Shader.BuiltIn("HealthBar", ShaderProgram.Overlay, Shader.ClearQueue, Blending.Mix);
            (view.Mesh, view.Originals, view.SortingOrder, view.CastsShadow) = (Strip, [new Material(shader)], order, false);
            strip.Object.Layer = Object.Layer;
        }
        if (view.Originals[0].Colour != colour)
            view.Originals[0].Colour = colour;
        strip.LocalPosition = new Vector3(-Size.X / 2, 0, 0);
        strip.LocalScale = new Vector3(Size.X * part, Size.Y, 1);
    }
}

/// <summary>Marks ground whose material blends four textures.</summary>
[InContent, LuaBound]
public sealed class TerrainMarker : Component;
