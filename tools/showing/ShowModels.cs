using Engine.UI;

namespace Tools;

/// <summary>Draws the packed models side by side into a picture, and one disciple in each of its clips.</summary>
static class ShowModels
{
    /// <summary>People would be too small beside the halls to judge their faces.</summary>
    const float PeopleScale = 2.4f;

    const float Gap = 1.6f, Pitch = 28, Fov = 20;

    public static int Run(string[] arguments)
    {
        if (arguments is not [var file, .. var words])
        {
            Console.Error.WriteLine("show-models needs the picture to write: show-models models.png [WORD]");
            return 2;
        }
        ContentTypes.Add(typeof(Client.Game).Assembly);
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Width = 2000, Height = 1500, Packaged = "build/packaged" });
        Quality.AntiAliasing = 4;
        var content = new PackedContent(Folders.Packaged);
        string word = words.FirstOrDefault("");
        var shown = content.Templates("buildabs.model").Concat(content.Templates("buildabs.effect"))
            .Where(template => template.Name.Contains(word)).Select(template => (template.Name, Object: template.Copy())).ToList();
        if (content.Templates("buildabs.model.d2001").FirstOrDefault() is { } disciple && "clips".StartsWith(word, StringComparison.Ordinal))
            shown.AddRange(Clips(disciple));

        foreach (var (_, thing) in shown.Where(show => show.Object.Below<SkinnedView>() != null))
            thing.Transform.LocalScale *= PeopleScale;
        var size = Arrange([.. shown.Select(show => show.Object)]);
        var camera = AddCamera(size);
        App.RunFrames(12);
        foreach (var (name, thing) in shown)
            AddLabel(name, camera.ToScreen(thing.Transform.Position with { Z = FrontOf(thing) }));
        App.RunFrames(2);
        File.WriteAllBytes(file, camera.Object.Get<PictureTaker>()!.Picture!.ToPng());
        App.Stop();
        Console.WriteLine($"{shown.Count} models in {file}");
        return 0;
    }

    static IEnumerable<(string Name, SceneObject Object)> Clips(SceneObject disciple)
    {
        foreach (string clip in disciple.Copy().Below<SkinnedView>()?.Mesh?.Rig?.Clips.Keys ?? [])
        {
            var copy = disciple.Copy();
            copy.Below<Animator>()!.Controller = AnimController.Read($"machine Show\n  state \"{clip}\"", clip, []);
            yield return (clip, copy);
        }
    }

    /// <summary>In rows, the tall ones behind. Gives the width and depth of all.</summary>
    static Vector2 Arrange(List<SceneObject> objects)
    {
        var sizes = objects.ToDictionary(thing => thing, SizeOf);
        float widest = MathF.Sqrt(sizes.Values.Sum(size => (size.X + Gap) * (size.Z + size.Y * 0.9f + Gap))) * 1.1f, x = 0, z = 0, depth = 0, used = 0;
        foreach (var thing in objects.OrderByDescending(thing => sizes[thing].Y))
        {
            var size = sizes[thing];
            if (x > 0 && x + size.X > widest)
                (x, z, depth) = (0, z + depth + Gap + size.Y * 0.9f, 0);
            thing.Transform.Position = new Vector3(-x - size.X / 2, 0, z + size.Z / 2);
            x += size.X + Gap;
            (used, depth) = (MathF.Max(used, x - Gap), MathF.Max(depth, size.Z));
        }
        foreach (var thing in objects)
            thing.Transform.Position += new Vector3(used / 2, 0, 0);
        return new Vector2(used, z + depth);
    }

    static Vector3 SizeOf(SceneObject thing)
    {
        var (min, max) = (new Vector3(-0.5f, 0, -0.5f), new Vector3(0.5f, 1, 0.5f));
        foreach (var bounds in thing.AllBelow<ModelView>().Where(view => view.Mesh != null).Select(view => view.WorldBounds))
            (min, max) = (Vector3.Min(min, bounds.Centre - bounds.Size / 2), Vector3.Max(max, bounds.Centre + bounds.Size / 2));
        return max - min;
    }

    static float FrontOf(SceneObject thing) => thing.AllBelow<ModelView>().Where(view => view.Mesh != null)
        .Select(view => view.WorldBounds.Centre.Z + view.WorldBounds.Size.Z / 2).Append(thing.Transform.Position.Z).Max();

    static Camera AddCamera(Vector2 size)
    {
        var thing = new SceneObject("camera") { Tag = Camera.MainTag };
        float aspect = (float)App.Options.Width / App.Options.Height, seen = MathF.Max(size.X / aspect, size.Y * 0.62f) * 0.62f;
        float distance = seen / MathF.Tan(Fov * MathF.PI / 360);
        var (sin, cos) = MathF.SinCos(Pitch * MathF.PI / 180);
        thing.Transform.Position = new Vector3(0, 1 + distance * sin, size.Y / 2 + distance * cos);
        thing.Transform.Euler = new Vector3(Pitch, 180, 0);
        var camera = thing.Add<Camera>();
        (camera.Fov, camera.Clear, camera.Background) = (Fov, ClearMode.Colour, new Colour(0.62f, 0.68f, 0.58f));
        thing.Add<PictureTaker>();
        var sun = new SceneObject("sun");
        sun.Transform.Euler = new Vector3(44, 222, 0);
        var light = sun.Add<Daylight>();
        (light.FogFrom, light.FogTo) = (distance * 4, distance * 5);
        return camera;
    }

    static void AddLabel(string name, Vector3 place)
    {
        var text = new UIText { Text = name, Format = new TextFormat { Size = 11, Colour = new Colour32(30, 30, 30) } };
        var root = Stage.Current.Root;
        root.Add(text);
        text.Position = new Vector3(place.X - name.Length * 4, App.Options.Height - place.Y + 4, 0) / root.ContentScale;
    }
}
