using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.UI;

namespace Engine;

// What a camera sees, as plain data for whoever draws it.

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

/// <summary>Full-screen drawing for image effects.</summary>
public static class Draw
{
    internal static IPainter? Painter => App.IsPlaying ? App.Form.Painter : null;

    /// <summary>Draws a whole picture into another, or into the window, through a material. Without one it passes unchanged.</summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null) =>
        Painter?.Copy(source, target, material?.Shader == null ? null : material);
}

/// <summary>Copies of one part of a mesh that look alike and are drawn by one call; without a mesh, particles.</summary>
readonly record struct DrawBatch(Mesh? Mesh, int Part, Material Material, Overrides? Overrides, int First, int Count, float Distance, bool IsSkinned, bool HasHoles, bool HasEffects, int Simpler);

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

/// <summary>One part of a model that is seen, or a cloud of particles.</summary>
/// <param name="Simpler">For figures so small that fewer triangles do: which of <see cref="Mesh.Simpler"/>, counted from 1.</param>
readonly record struct PictureItem(Renderer View, int Part, float Distance, int Simpler = 0);

/// <summary>Items with the numbers by which they are sorted. It grows to what a scene needs and stays so.</summary>
sealed class ItemList
{
    ulong[] keys = new ulong[256];
    PictureItem[] items = new PictureItem[256];
    int count;

    public ReadOnlySpan<PictureItem> Items => items.AsSpan(0, count);
    public ReadOnlySpan<ulong> Keys => keys.AsSpan(0, count);

    public void Clear()
    {
        // what is gone must not be kept alive
        Array.Clear(items, 0, count);
        count = 0;
    }

    public void Add(ulong key, in PictureItem item)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref items, count * 2);
        }
        (keys[count], items[count]) = (key, item);
        count++;
    }

    public void Sort() => Array.Sort(keys, items, 0, count);
}

/// <summary>The space that a camera or the sun sees: six planes, and a point is inside when it lies before all of them.</summary>
struct Frustum
{
    [InlineArray(6)]
    struct Sides
    {
        Vector4 first;
    }

    Sides planes;

    /// <param name="view">To a picture with x and y from −1 to 1 and depth from 0 to 1.</param>
    public Frustum(in Matrix4x4 view)
    {
        var x = new Vector4(view.M11, view.M21, view.M31, view.M41);
        var y = new Vector4(view.M12, view.M22, view.M32, view.M42);
        var z = new Vector4(view.M13, view.M23, view.M33, view.M43);
        var w = new Vector4(view.M14, view.M24, view.M34, view.M44);
        (planes[0], planes[1], planes[2], planes[3], planes[4], planes[5]) = (w + x, w - x, w + y, w - y, z, w - z);
    }

    /// <param name="reach">Half the size of the box.</param>
    public readonly bool Sees(Vector3 centre, Vector3 reach)
    {
        foreach (var plane in (ReadOnlySpan<Vector4>)planes)
        {
            var side = new Vector3(plane.X, plane.Y, plane.Z);
            if (Vector3.Dot(side, centre) + plane.W + Vector3.Dot(Vector3.Abs(side), reach) < 0)
                return false;
        }
        return true;
    }
}
