namespace Engine;

/// <summary>
/// The part of the world whose shadows are worked out: what the camera looks at, and a little more. It moves in large steps,
/// so that the shadows of things that stand still are seldom drawn again, and by whole points, or their edges would crawl.
/// </summary>
static class SunArea
{
    const float Least = 14, Most = 110, Depth = 90;

    /// <summary>How far away the ground is that the camera looks at.</summary>
    public static float Distance(Camera camera)
    {
        float height = camera.Transform.Position.Y, fall = -camera.Transform.Forward.Y;
        return fall > 0.05f && height > 0 ? MathF.Min(height / fall, 120) : 25;
    }

    /// <summary>From the world to the sun's picture, depth 0..1.</summary>
    public static Matrix4x4 View(Camera camera, Vector3 toSun)
    {
        var (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        float distance = Distance(camera);
        float seen = camera.Orthographic ? camera.OrthoSize * 3 : distance * 2.4f * MathF.Tan(camera.Fov * (MathF.PI / 360)) * 1.6f;
        // a handful of widths, each a quarter wider than the last
        float width = MathF.Pow(1.25f, MathF.Ceiling(MathF.Log(Math.Clamp(seen, Least, Most), 1.25f)));

        var turn = Matrix4x4.CreateLookAtLeftHanded(toSun, Vector3.Zero, MathF.Abs(toSun.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY);
        var centre = Vector3.Transform(eye + ahead * distance, turn);
        float step = width / 16;
        centre = new Vector3(MathF.Round(centre.X / step) * step, MathF.Round(centre.Y / step) * step, MathF.Round(centre.Z / step) * step);
        return turn * Matrix4x4.CreateTranslation(-centre) * Matrix4x4.CreateOrthographicLeftHanded(width, width, -Depth, Depth);
    }
}
