namespace Client;

/// <summary>Where a view belongs that floats over something in the scene, and how large it is there.</summary>
static class HeadPlacement
{
    const float SmallestUnbounded = 0.5f;

    /// <summary>Out of everybody's sight, for what is behind the camera.</summary>
    static readonly Vector3 Nowhere = new(-10000, -10000, 0);

    /// <summary>How much higher a view hangs, in world units, for each unit of the rig's distance.</summary>
    public const float RisePerDistance = 0.1f;

    /// <summary>Follows the zoom, which is larger near the ground, between two bounds; unbounded only towards the top.</summary>
    public static void Scale(UIComponent view, CameraController rig, float least, float most, bool isUnbounded)
    {
        if (rig.CurZoomAmount == 0)
            rig.CurZoomAmount = 0.1f;
        float zoom = rig.CurZoomAmount / rig.cameraData.maxZoomAmount * most;
        float scale = isUnbounded ? MathF.Max(zoom, SmallestUnbounded) : zoom < least ? least : zoom > most ? most : zoom;
        if (view.Scale.X != scale)
            view.Scale = new Vector2(scale);
    }

    /// <summary>Whole pixels keep the letters sharp and at their distances while the view glides over the screen.</summary>
    public static void Put(UIComponent view, Camera camera, Vector3 point, Vector3 offset)
    {
        if (Seen(camera, point) is not { } seen)
        {
            view.Position = Nowhere;
            return;
        }
        var root = Stage.Current.Root;
        var place = seen + new Vector2(offset.X, offset.Y);
        place = new Vector2(MathF.Round(place.X * root.ContentScale), MathF.Round(place.Y * root.ContentScale)) / root.ContentScale;
        view.Position = new Vector3(place, offset.Z);
    }

    /// <summary>Where a point is seen, as the interface measures it; nothing for what is behind the camera.</summary>
    public static Vector2? Seen(Camera camera, Vector3 point)
    {
        var seen = camera.ToScreen(point);
        return seen.Z <= 0 ? null : Stage.Current.Root.FromScreen(new Vector2(seen.X, camera.Size.Y - seen.Y));
    }
}
