namespace Tests.Render;

/// <summary>Draws in memory and looks at the pixels.</summary>
public class PictureTests : IDisposable
{
    const int Width = 320, Height = 180;

    readonly Mesh box;

    public PictureTests()
    {
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Width = Width, Height = Height, Seed = 1 });
        box = MakeBox();
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Clear = ClearMode.Colour;
        camera.Background = new Colour(0, 0, 1);
    }

    public void Dispose()
    {
        App.Stop();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void Things_are_seen_where_the_camera_expects_them()
    {
        Place(new Vector3(2, 0.5f, 8), new Colour(1, 0, 0));
        Place(new Vector3(3, 0.7f, 12), new Colour(0, 1, 0)); // behind the first one
        var picture = Draw();
        var seen = Camera.Main!.ToScreen(new Vector3(2, 0.5f, 7.5f));
        Assert.True(IsMostly(picture, seen, pixel => pixel.R > 100 && pixel.G < 20 && pixel.B < 20));
        Assert.True(IsMostly(picture, new Vector3(Width - seen.X, seen.Y, 0), pixel => pixel is { R: 0, G: 0, B: 255 }));
    }

    [Fact]
    public void Clear_things_let_shine_through_what_is_behind_them()
    {
        Place(new Vector3(0, 0, 12), new Colour(0, 1, 0)).Transform.LocalScale = new Vector3(3);
        var glass = Place(new Vector3(0, 0, 6), new Colour(1, 0, 0, 0.5f));
        var picture = Draw();
        Assert.True(IsMostly(picture, new Vector3(Width / 2, Height / 2, 0), pixel => pixel.R > 50 && pixel.G > 50));
        glass.SetActive(false);
        Assert.True(IsMostly(Draw(), new Vector3(Width / 2, Height / 2, 0), pixel => pixel.R < 20 && pixel.G > 50));
    }

    [Fact]
    public void Layers_outside_the_mask_are_not_seen()
    {
        Place(new Vector3(0, 0, 6), new Colour(1, 0, 0)).Layer = 5;
        Camera.Main!.Mask = ~(1 << 5);
        Assert.True(IsMostly(Draw(), new Vector3(Width / 2, Height / 2, 0), pixel => pixel is { R: 0, B: 255 }));
    }

    [Fact]
    public void A_window_cuts_off_what_is_made_for_windows()
    {
        float unit = 1 / Stage.Current.Root.ContentScale;
        var window = new UIComponent { Size = new Vector2(60, 180) * unit, Clipped = true };
        var place = new UIGraph { Position = new Vector3(60, 90, 0) * unit };
        Stage.Current.Root.Add(window);
        window.Add(place);
        var thing = Place(new Vector3(0, 0, 6), new Colour(1, 0, 0));
        place.Wrapper = new ObjectWrapper(thing);
        (thing.Transform.LocalPosition, thing.Transform.LocalScale) = (default, new Vector3(40 * unit));
        var view = thing.Get<MeshView>()!;
        bool IsRed(Texture2D picture, float x) => IsMostly(picture, new Vector3(x, 90, 0), pixel => pixel.R > 50 && pixel.B < 20);
        var whole = Draw();
        Assert.Equal((true, true, false), (IsRed(whole, 50), IsRed(whole, 70), IsRed(whole, Width / 2)));

        view.Materials[0].Shader = new Shader("Cloth_UI");
        view.Materials[0].Colour = new Colour(1, 0, 0);
        var cut = Draw();
        Assert.Equal((true, false), (IsRed(cut, 50), IsRed(cut, 70)));

        view.Overrides = new Overrides();
        view.Overrides.Set("Stencil Comparison", 8); // goes before the name
        Assert.True(IsRed(Draw(), 70));
    }

    [Fact]
    public void A_thing_in_the_interface_has_its_outline()
    {
        float unit = 1 / Stage.Current.Root.ContentScale;
        var place = new UIGraph { Position = new Vector3(60, 90, 0) * unit };
        Stage.Current.Root.Add(place);
        var thing = Place(new Vector3(0, 0, 6), new Colour(1, 0, 0));
        place.Wrapper = new ObjectWrapper(thing);
        (thing.Transform.LocalPosition, thing.Transform.LocalScale) = (default, new Vector3(40 * unit));
        thing.Add<Highlight>().ConstantColour = new Colour(0, 1, 0);
        Stage.Current.Camera.Object.SetActive(false); // which the interface does not mind
        Assert.DoesNotContain(Draw().Pixels.ToArray(), pixel => pixel.G > 100);
        Stage.Current.Camera.Object.Add<HighlightView>();
        Assert.Contains(Draw().Pixels.ToArray(), pixel => pixel.G > 100);
    }

    [Fact]
    public void A_panel_in_the_scene_is_hidden_by_what_stands_before_it()
    {
        var sign = new SceneObject("sign").Add<WorldPanel>();
        (sign.Package, sign.ComponentName) = ("Sign", "Main");
        Draw(); // its package comes later
        Packages.Add(new PackageSource("Sign", new Dictionary<string, string>
        {
            ["Main.ui"] = "component 10 10 pivot=0.5,0.5\n  graph ground 0 0 10 10 colour=#ffffff\n  graph place 8 1 1 1",
        }));
        sign.Transform.Position = new Vector3(0, 0, 10);
        sign.Transform.LocalScale = new Vector3(0.4f);
        Place(new Vector3(-1, 0, 5), new Colour(1, 0, 0));
        var picture = Draw();
        var (hidden, seen) = (Camera.Main!.ToScreen(new Vector3(-1, 0, 4.5f)), Camera.Main.ToScreen(new Vector3(1.5f, 0, 10)));
        Assert.True(IsMostly(picture, hidden, pixel => pixel.R > 50 && pixel.B < 20));
        Assert.True(IsMostly(picture, seen, pixel => pixel is { R: 255, G: 255, B: 255 }));

        // a scene object in the panel stands before it
        var jewel = Place(default, new Colour(0, 1, 0));
        ((UIGraph)sign.Element!.Child("place")!).Wrapper = new ObjectWrapper(jewel);
        (jewel.Transform.LocalPosition, jewel.Transform.LocalScale) = (new Vector3(0, 0, -2), Vector3.One);
        var before = Camera.Main.ToScreen(sign.Transform.ToWorld(new Vector3(3, 4, -2)));
        Draw();
        Assert.True(IsMostly(Draw(), before, pixel => pixel.G > 50 && pixel.R < 20));
    }

    [Fact]
    public void What_a_camera_draws_into_a_texture_is_seen_in_the_interface()
    {
        Place(new Vector3(0, 2, 8), new Colour(1, 0, 0)); // in the upper half
        var second = new SceneObject("mirror").Add<Camera>();
        (second.Clear, second.Background, second.Target, second.Depth) = (ClearMode.Colour, new Colour(0, 1, 0), new RenderTexture(64, 64), -1);
        var shown = new UIImage { Texture = new UITexture(second.Target) };
        shown.Size = new Vector2(64, 64);
        Stage.Current.Root.Add(shown);
        float scale = Stage.Current.Root.ContentScale;
        var picture = Draw();
        Colour32 At(float x, float y) => (Colour32)picture.GetPixel((int)(x * scale), Height - 1 - (int)(y * scale));
        Assert.Equal(new Colour32(0, 255, 0), At(5, 32));
        Assert.True(At(32, 18) is { R: > 100, G: < 50 }, At(32, 18).ToString());
        Assert.Equal(new Colour32(0, 255, 0), At(32, 50));
    }

    [Fact]
    public void A_mesh_outlives_its_window()
    {
        var painted = new Texture2D(2, 2);
        for (int run = 0; run < 2; run++)
        {
            Place(new Vector3(0, 0, 6), new Colour(1, 0, 0)).Get<MeshView>()!.Originals[0].MainTexture = painted;
            Assert.True(IsMostly(Draw(), new Vector3(Width / 2, Height / 2, 0), pixel => pixel is { R: > 100, B: < 20 }));
            App.Stop();
            App.Start(new EngineOptions { Form = RunForm.Offscreen, Width = Width, Height = Height, Seed = 1 });
            var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
            (camera.Clear, camera.Background) = (ClearMode.Colour, new Colour(0, 0, 1));
        }
    }

    [Fact]
    public void A_colour_filter_changes_what_it_covers()
    {
        var red = new UIGraph { Colour = new Colour32(255, 0, 0), Size = new Vector2(200, 200), Filter = new UIFilter().Saturation(-1) };
        Stage.Current.Root.Add(red);
        var pixel = (Colour32)Draw().GetPixel(4, Height - 5);
        Assert.True(pixel.R == pixel.G && pixel.G == pixel.B && pixel.R is > 60 and < 90, pixel.ToString());
    }

    [Fact]
    public void The_scene_is_painted_up_to_the_edge_of_what_covers_it()
    {
        Place(new Vector3(0, 0, 10), new Colour(1, 0, 0)).Transform.LocalScale = new Vector3(40, 40, 1);
        float unit = 1 / Stage.Current.Root.ContentScale;
        var graph = new UIGraph { Colour = new Colour32(0, 255, 0), Position = new Vector3(100, 10, 0) * unit, Size = new Vector2(200, 120) * unit };
        Stage.Current.Root.Add(graph);
        static bool IsScene(Colour32 pixel) => pixel.R > 50 && pixel.G < 50;
        var picture = Draw();
        Assert.True(Stage.Current.Quads.Solid.Width > 190);
        foreach (var (x, y) in new[] { (98, 60), (302, 60), (200, 8), (200, 132) })
            Assert.True(IsMostly(picture, new Vector3(x, Height - 1 - y, 0), IsScene), $"{x}, {y}");
        Assert.True(IsMostly(picture, new Vector3(200, Height - 1 - 60, 0), static pixel => pixel is { R: 0, G: 255 }));
        // half clear, it covers nothing
        graph.Alpha = 0.5f;
        Assert.True(IsMostly(Draw(), new Vector3(200, Height - 1 - 60, 0), static pixel => pixel is { R: > 25, G: > 100 }));
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        for (int i = 0; i < 40; i++)
            Place(new Vector3(i % 8 - 4, i / 8 - 2, 10), new Colour(i / 40f, 1, 0));
        Camera.Main!.Object.Add<Daylight>();
        new SceneObject("Shadow Projector", Camera.Main.Transform).Add<ProjectedShadow>();
        App.RunFrames(20);
        long before = GC.GetAllocatedBytesForCurrentThread();
        App.RunFrames(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Shadows_of_still_things_are_kept_while_another_camera_draws()
    {
        Place(new Vector3(0, 0, 10), Colour.White);
        var main = Camera.Main!;
        new SceneObject("Shadow Projector", main.Transform).Add<ProjectedShadow>();
        var other = new SceneObject("other").Add<Camera>();
        App.RunFrames(20);
        var builder = new PictureBuilder();
        Assert.True(builder.Build(main, null).StillShadowsChanged);
        builder.Build(other, null);
        Assert.False(builder.Build(main, null).StillShadowsChanged);
    }

    SceneObject Place(Vector3 place, Colour colour)
    {
        var thing = new SceneObject("box");
        thing.Transform.Position = place;
        var view = thing.Add<MeshView>();
        view.Mesh = box;
        view.Originals = [new Material(Shader.Usual) { Colour = colour }];
        return thing;
    }

    static Texture2D Draw()
    {
        App.RunFrames(1);
        var picture = new Texture2D(Width, Height);
        // the window still holds the last frame, as nothing was drawn since
        picture.ReadScreen(new Rect(0, 0, Width, Height), 0, 0);
        return picture;
    }

    static bool IsMostly(Texture2D picture, Vector3 place, Func<Colour32, bool> test) =>
        test((Colour32)picture.GetPixel((int)place.X, (int)place.Y));

    static Mesh MakeBox()
    {
        var vertices = new List<Engine.Vertex>();
        var indices = new List<int>();
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
        {
            var along = new Vector3(normal.Y, normal.Z, normal.X);
            var across = Vector3.Cross(normal, along);
            int first = vertices.Count;
            foreach (var (a, b) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
                vertices.Add(new Engine.Vertex((normal + along * a + across * b) / 2, normal, default, Colour32.White));
            indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return new Mesh("box", [.. vertices], [.. indices]);
    }
}
