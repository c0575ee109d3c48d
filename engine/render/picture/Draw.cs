namespace Engine;

/// <summary>Full-screen drawing for image effects.</summary>
public static class Draw
{
    internal static IPainter? Painter => App.IsPlaying ? App.Form.Painter : null;

    /// <summary>Draws a whole picture into another, or into the window, through a material. Without one it passes unchanged.</summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null) =>
        Painter?.Copy(source, target, material?.Shader == null ? null : material);
}
