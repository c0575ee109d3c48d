namespace Engine;

/// <summary>The drawing phase of a frame: cameras by depth, with their image effects.</summary>
static class Pictures
{
    public static void Stop()
    {
        Renderers.Reset();
        Camera.Reset();
        Daylight.Reset();
        Highlight.Reset();
        Quality.Reset();
    }
}
