namespace Engine;

/// <summary>The drawing phase of a frame: cameras by depth, each with its image effects.</summary>
static class Pictures
{
    static readonly List<Camera> Cameras = [];
    static readonly List<ImageEffect> Effects = [];
    static readonly RenderTexture?[] Spare = new RenderTexture?[2];
    const int StampSize = 16, RehearsalPeriod = 4;

    static PictureBuilder builder = new();
    static RenderTexture? stamp;

    public static void Draw()
    {
        var painter = App.Form.Painter;
        bool isHidden = UI.Stage.Current.Quads.CoversScreen;
        painter.BeginFrame(isHidden);
        Cameras.Clear();
        foreach (var camera in Camera.All)
        {
            // the projector of shadows has a camera for its settings alone
            if (camera.Object.Get<ProjectedShadow>() != null || isHidden && !camera.Target.IsAlive())
                continue;
            int place = Cameras.Count;
            while (place > 0 && Cameras[place - 1].Depth > camera.Depth)
                place--;
            Cameras.Insert(place, camera);
        }
        foreach (var camera in Cameras)
            Guard.Run("A camera could not draw", static camera => Draw(camera), camera);
        if (isHidden && Clock.Frame % RehearsalPeriod == 0 && Camera.Main is { } main)
            Guard.Run("A hidden camera could not draw", static camera => Rehearse(camera), main);
    }

    /// <summary>Draws a scene object into the interface, between what lies beneath it and what lies over it.</summary>
    public static void Draw(in UI.ObjectDraw inside, Vector2 screen)
    {
        if (!App.Form.Painter.Draws)
            return;
        foreach (bool isCut in (ReadOnlySpan<bool>)[true, false])
        {
            if (builder.Build(inside, screen, isCut) is { } picture)
                App.Form.Painter.Draw(picture);
        }
    }

    /// <summary>Saves the last frame's picture, if the options ask for it. Comes before the window shows it: afterwards it may be gone.</summary>
    public static void Capture()
    {
        if (App.Options.Capture is not { } file || !App.IsQuitting && App.Options.Frames != Clock.Frame)
            return;
        var picture = new Texture2D(App.Form.Window.Width, App.Form.Window.Height, PixelFormat.Rgb);
        picture.ReadScreen(new Rect(0, 0, picture.Width, picture.Height), 0, 0);
        File.WriteAllBytes(file, picture.ToPng());
    }

    public static void Stop()
    {
        Renderers.Reset();
        Camera.Reset();
        Daylight.Reset();
        Highlight.Reset();
        ProjectedShadow.Reset();
        Quality.Reset();
        Cameras.Clear();
        Array.Clear(Spare);
        stamp = null;
        builder = new PictureBuilder();
    }

    static void Draw(Camera camera)
    {
        FindEffects(camera);
        // the interface has such a camera; what the others have drawn stays as it is
        if (camera is { Clear: ClearMode.Nothing, Mask: 0 } && Effects.Count == 0)
            return;
        var target = camera.Target.OrNull();
        var drawn = Effects.Count == 0 ? target : Room(0, camera);
        if (App.Form.Painter.Draws)
        {
            var picture = builder.Build(camera, drawn);
            if (drawn == null)
                picture.Covered = UI.Stage.Current.Quads.Solid;
            App.Form.Painter.Draw(picture);
        }
        for (int i = 0; i < Effects.Count; i++)
        {
            var next = i == Effects.Count - 1 ? target : Room((i + 1) % 2, camera);
            Guard.Run("An image effect failed", static step => step.Effect.OnImage(step.Source, step.Target), (Effect: Effects[i], Source: drawn!, Target: next));
            drawn = next;
        }
    }

    /// <summary>
    /// What the interface hides is drawn as large as a stamp: its meshes, pictures and programs are on the graphics card then
    /// when a loading screen goes.
    /// </summary>
    static void Rehearse(Camera camera)
    {
        if (!App.Form.Painter.Draws)
            return;
        if (stamp?.IsDestroyed != false)
            stamp = new RenderTexture(StampSize, StampSize) { Name = "Rehearsal" };
        var picture = builder.Build(camera, stamp);
        (picture.Width, picture.Height) = (StampSize, StampSize);
        App.Form.Painter.Draw(picture);
    }

    static void FindEffects(Camera camera)
    {
        Effects.Clear();
        var components = camera.Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is ImageEffect { IsOn: true, IsNeeded: true } effect)
                Effects.Add(effect);
        }
    }

    /// <summary>A texture as large as the camera's picture, kept for the next frame.</summary>
    static RenderTexture Room(int number, Camera camera)
    {
        int width = (int)camera.Size.X, height = (int)camera.Size.Y;
        if (Spare[number] is { IsDestroyed: false } known && known.Width == width && known.Height == height)
            return known;
        Spare[number]?.DestroyNow();
        return Spare[number] = new RenderTexture(width, height) { Name = "Picture" };
    }
}
