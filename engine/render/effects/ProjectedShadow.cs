using Engine.Lua;

namespace Engine;

/// <summary>
/// Lets what its camera's mask sees throw shadows, away from the sun of the scene. It stands below the main camera, on an
/// object with a camera of its own, which draws nothing else. Without its texture there are no shadows.
/// </summary>
[InContent, LuaBound]
public sealed class ProjectedShadow : Component
{
    public int TextureWidth = 1024, TextureHeight = 1024;

    /// <summary>Points taken for each place; more are softer.</summary>
    public int Samples = 2;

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
