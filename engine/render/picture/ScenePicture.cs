using Engine.UI;

namespace Engine;

/// <summary>Everything that a camera sees in a frame, sorted for drawing. One is used again for each camera.</summary>
sealed class ScenePicture
{
    /// <summary>Joints lie in lines of so many texels; no figure is broken over two lines.</summary>
    public const int JointLine = 1536;

    /// <summary>From a depth of 0..1 to the −1..1 that OpenGL wants.</summary>
    public static readonly Matrix4x4 FullDepth = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    Instance[] instances = new Instance[256];
    Sprite[] sprites = new Sprite[1024];
    Vector4[] joints = new Vector4[JointLine * 4];
    int instanceCount, jointCount, spriteCount;

    /// <summary>Another one for each picture.</summary>
    public int Number { get; private set; }

    public RenderTexture? Target { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }
    public ClearMode Clear { get; set; }
    public Colour Background { get; set; }

    /// <summary>From the world to the camera's picture, depth −1..1.</summary>
    public Matrix4x4 View { get; set; }

    public Vector3 Eye { get; set; }

    /// <summary>Seconds, for clouds and wind.</summary>
    public float Time { get; private set; }
    public Light Light { get; set; }

    /// <summary>From the world to the sun's picture, depth 0..1; nothing when there are no shadows.</summary>
    public Matrix4x4? SunView { get; set; }

    public int ShadowSize { get; set; }
    public float ShadowSoftness { get; set; }

    /// <summary>What stands still must be drawn into the shadow map again.</summary>
    public bool StillShadowsChanged { get; set; }

    /// <summary>The painter's answer: some of them could not be drawn yet.</summary>
    public bool StillShadowsMissing { get; set; }

    /// <summary>Width of the dark line around figures; 0 leaves it out.</summary>
    public float Ink { get; set; }

    /// <summary>The part of the window that it is drawn into, from the top left; nothing for all of it.</summary>
    public Rect? Clip { get; set; }

    /// <summary>All pixels of the window that the clip touches, counted from the bottom left.</summary>
    public (int Left, int Bottom, int Right, int Top) ClipPixels => Clip is not { } clip ? (0, 0, Width, Height) :
        (Math.Max(0, (int)clip.X), Math.Max(0, Height - (int)MathF.Ceiling(clip.Bottom)),
            Math.Min(Width, (int)MathF.Ceiling(clip.Right)), Math.Min(Height, Height - (int)clip.Y));

    /// <summary>A part of the window that the interface covers, from the top left: nobody sees what is painted there.</summary>
    public Rect Covered { get; set; }

    /// <summary>The farthest first.</summary>
    public List<PanelDraw> Panels { get; } = [];

    /// <summary>How outlines are drawn; nothing when there are none.</summary>
    public HighlightView? Outline { get; set; }

    public Bloom? Bloom { get; set; }

    public List<DrawBatch> Highlights { get; } = [];
    public List<DrawBatch> StillShadows { get; } = [];
    public List<DrawBatch> MovingShadows { get; } = [];
    public List<DrawBatch> Solids { get; } = [];
    public List<DrawBatch> Clears { get; } = [];

    public int InstanceCount => instanceCount;

    public ReadOnlySpan<Instance> Instances => instances.AsSpan(0, instanceCount);

    public ReadOnlySpan<Sprite> Sprites => sprites.AsSpan(0, spriteCount);

    /// <summary>Whole lines.</summary>
    public ReadOnlySpan<Vector4> Joints => joints.AsSpan(0, (jointCount + JointLine - 1) / JointLine * JointLine);

    public void Reset()
    {
        (Number, Time) = (Number + 1, Clock.Now);
        (instanceCount, jointCount, spriteCount) = (0, 0, 0);
        StillShadows.Clear();
        MovingShadows.Clear();
        Solids.Clear();
        Clears.Clear();
        Panels.Clear();
        Highlights.Clear();
        (Clip, Covered, Outline, Bloom) = (null, default, null, null);
    }

    public void Add(in Instance instance)
    {
        if (instanceCount == instances.Length)
            Array.Resize(ref instances, instanceCount * 2);
        instances[instanceCount++] = instance;
    }

    /// <summary>Gives all instances from a number on one colour.</summary>
    public void Tint(int first, Colour32 colour)
    {
        foreach (ref var instance in instances.AsSpan(first, instanceCount - first))
            instance.Colour = colour;
    }

    public void Add(in Sprite sprite)
    {
        if (spriteCount == sprites.Length)
            Array.Resize(ref sprites, spriteCount * 2);
        sprites[spriteCount++] = sprite;
    }

    /// <summary>Room for the joints of a figure, and where it lies.</summary>
    public Span<Vector4> AddJoints(int texels, out int start)
    {
        if (jointCount % JointLine + texels > JointLine)
            jointCount += JointLine - jointCount % JointLine;
        while (jointCount + texels > joints.Length)
            Array.Resize(ref joints, joints.Length * 2);
        start = jointCount;
        jointCount += texels;
        return joints.AsSpan(start, texels);
    }
}
