using Engine.Lua;

namespace Engine;

/// <summary>
/// Looks along its object's forward axis and draws what it sees into the window or into a texture. Points on the screen are
/// pixels from the bottom left.
/// </summary>
[InContent, LuaBound]
public sealed class Camera : Component
{
    public const string MainTag = "MainCamera";

    static readonly List<Camera> List = [];

    public ClearMode Clear = ClearMode.Sky;
    /// <summary>What Clear fills the picture with when it is Colour.</summary>
    public Colour Background = Colour.Black;

    /// <summary>From the bottom to the top of the picture, in degrees.</summary>
    public float Fov = 60;

    /// <summary>Nothing nearer or farther is drawn, in world units.</summary>
    public float Near = 0.3f, Far = 1000;

    /// <summary>Sees all things equally large, however far away.</summary>
    public bool Orthographic;

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float OrthoSize = 5;

    /// <summary>Cameras draw one after the other, the lowest first.</summary>
    public float Depth;

    /// <summary>The layers it sees, one bit each.</summary>
    [LayerNames] public int Mask = -1;

    /// <summary>Draws into a texture in place of the window.</summary>
    public RenderTexture? Target;

    /// <summary>The first active one tagged "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            Camera? found = null;
            foreach (var camera in List)
            {
                if (camera.Object.Tag != MainTag)
                    continue;
                if (found != null)
                    return World.FindTag(MainTag)?.Get<Camera>() ?? found; // several: the order of the scenes decides
                found = camera;
            }
            return found;
        }
    }

    /// <summary>All that are enabled on active objects.</summary>
    internal static List<Camera> All => List;

    /// <summary>Of the picture, in pixels.</summary>
    [LuaHidden]
    public Vector2 Size => Target.OrNull() is { } target
        ? new Vector2(target.Width, target.Height)
        : new Vector2(App.Form.Window.Width, App.Form.Window.Height);

    [LuaHidden]
    public Matrix4x4 View
    {
        get
        {
            var (place, rotation) = (Transform.Position, Transform.Rotation);
            return Matrix4x4.CreateLookAtLeftHanded(place, place + Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Transform(Vector3.UnitY, rotation));
        }
    }

    /// <summary>From the camera's view to −1..1 from edge to edge, depth 0..1.</summary>
    [LuaHidden]
    public Matrix4x4 Projection
    {
        get
        {
            var size = Size;
            float aspect = size.X / size.Y, near = MathF.Max(Near, 0.001f), far = MathF.Max(Far, near * 1.01f);
            return Orthographic
                ? Matrix4x4.CreateOrthographicLeftHanded(OrthoSize * 2 * aspect, OrthoSize * 2, Near, MathF.Max(Far, Near + 0.01f))
                : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(Math.Clamp(Fov, 1, 179) * (MathF.PI / 180), aspect, near, far);
        }
    }

    /// <summary>A place in the world as pixels from the bottom left; z is the distance, negative behind the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var place = Vector4.Transform(new Vector4(seen, 1), Projection);
        float depth = place.W == 0 ? 1e-6f : place.W;
        var size = Size;
        return new Vector3((place.X / depth + 1) / 2 * size.X, (place.Y / depth + 1) / 2 * size.Y, seen.Z);
    }

    /// <summary>The place in the world that a pixel shows at the distance z.</summary>
    public Vector3 ToWorld(Vector3 screen)
    {
        var ray = ToRay(new Vector2(screen.X, screen.Y));
        float along = Vector3.Dot(ray.Along, Transform.Forward);
        float start = Vector3.Dot(ray.From - Transform.Position, Transform.Forward);
        return ray.At((screen.Z - start) / along);
    }

    /// <summary>The half line that a pixel shows, from the near end of what the camera sees.</summary>
    public Ray ToRay(Vector2 screen)
    {
        var size = Size;
        var place = new Vector2(screen.X / size.X * 2 - 1, screen.Y / size.Y * 2 - 1);
        float height = Orthographic ? OrthoSize : MathF.Tan(Math.Clamp(Fov, 1, 179) * (MathF.PI / 360));
        var offset = new Vector3(place.X * height * size.X / size.Y, place.Y * height, 0);
        var rotation = Transform.Rotation;
        if (Orthographic)
            return new Ray(Transform.Position + Vector3.Transform(offset with { Z = Near }, rotation), Transform.Forward);
        var along = Vector3.Transform(offset with { Z = 1 }, rotation);
        return new Ray(Transform.Position + along * Near, Vector3.Normalize(along));
    }

    internal static void Reset() => List.Clear();

    protected override void OnEnabled() => List.Add(this);

    protected override void OnDisabled() => List.Remove(this);
}

/// <summary>What a camera puts into its picture before it draws.</summary>
[LuaBound]
public enum ClearMode { Sky, Colour, Depth, Nothing }

/// <summary>
/// On a camera's object, it changes the finished picture. Effects work one after the other, in the order of the components.
/// Whoever draws nothing into the target leaves it black: pass the picture on with <see cref="Draw.Copy"/> at least.
/// </summary>
[LuaBound]
public abstract class ImageEffect : Component
{
    /// <summary>False leaves the effect out, which saves copying the whole picture.</summary>
    internal virtual bool IsNeeded => true;

    /// <param name="target">Where the changed picture goes; nothing stands for the window.</param>
    [LuaHidden]
    public abstract void OnImage(RenderTexture source, RenderTexture? target);
}

/// <summary>On a camera, it lets bright things shine beyond their edges.</summary>
[InContent, LuaBound]
public sealed class Bloom : Component
{
    /// <summary>How bright something must be.</summary>
    public float Threshold = 0.8f;

    /// <summary>How much of the shine is added, from 0 to 1.</summary>
    public float Intensity = 0.6f;
}

/// <summary>Marks cameras of scenes that were made for glare on the lens. Nothing is drawn for it.</summary>
[InContent, LuaBound]
public sealed class LensFlare : Component;
