using System.Diagnostics;
using System.Globalization;

namespace Tools;

/// <summary>Draws a packed scene as its camera sees it, with models put where they are wanted.</summary>
static class ShowScene
{
    const float CameraBehind = 77, CameraHeight = 60;

    static readonly HashSet<string> Settings = ["at", "zoom", "quality"];

    public static int Run(string[] arguments)
    {
        if (arguments is not [var file, var name, .. var rest])
        {
            Console.Error.WriteLine("show-scene needs a picture and a scene: show-scene school.png m101 [at=x,z] [zoom=25] [MODEL=x,z,turn …]");
            return 2;
        }
        if (rest.FirstOrDefault(word => Read(word) == null) is { } wrong)
            return Refuse($"\"{wrong}\" is neither at=x,z nor zoom=25 nor MODEL=x,z,turn");
        var wishes = rest.Select(word => Read(word)!.Value).ToLookup(wish => wish.Key, wish => wish.Numbers);
        ContentTypes.Add(typeof(Game).Assembly);
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Packaged = "build/packaged" });
        var content = new PackedContent(Folders.Packaged);
        if (!content.Scenes.Contains(name))
            return Refuse($"There is no scene \"{name}\", only {string.Join(", ", content.Scenes)}");
        Scenes.Load(name, additive: false);
        App.RunFrames(2);
        var camera = Camera.Main ?? AddCamera();
        foreach (var place in wishes["at"])
            camera.Transform.Position = new Vector3(place[0], CameraHeight, place[1] + CameraBehind);
        foreach (var zoom in wishes["zoom"])
            camera.Transform.Position += camera.Transform.Forward * zoom[0];
        foreach (var level in wishes["quality"])
            Quality.SetLevel((int)level[0]);
        foreach (var models in wishes.Where(wish => !Settings.Contains(wish.Key)))
        {
            if (content.Templates("buildabs.").FirstOrDefault(template => template.Name.Equals(models.Key, StringComparison.OrdinalIgnoreCase)) is not { } model)
                return Refuse($"There is no model \"{models.Key}\"; show-models draws all, with their names");
            foreach (var numbers in models)
                Place(model, numbers);
        }
        Console.WriteLine($"{LeastTime():0.0} ms a frame at best");
        var taker = camera.Object.Add<PictureTaker>();
        App.RunFrames(2);
        File.WriteAllBytes(file, taker.Picture!.ToPng());
        App.Stop();
        return 0;
    }

    /// <summary>Of some frames: others may be busy with the machine too.</summary>
    static double LeastTime() => Enumerable.Range(0, 40).Min(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        App.RunFrames(1);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });

    static void Place(SceneObject model, float[] numbers)
    {
        var copy = model.Copy(new Vector3(numbers[0], 0.02f, numbers[1]));
        copy.Transform.Euler = new Vector3(0, numbers.ElementAtOrDefault(2), 0);
    }

    /// <summary>Rooms have none: in the game the school's looks into them.</summary>
    static Camera AddCamera()
    {
        var thing = new SceneObject("camera") { Tag = Camera.MainTag };
        thing.Transform.Position = new Vector3(0, CameraHeight, CameraBehind);
        thing.Transform.Euler = new Vector3(38, 180, 0);
        var camera = thing.Add<Camera>();
        camera.Fov = 34;
        return camera;
    }

    static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }

    /// <summary>Nothing for a word that lacks numbers.</summary>
    static (string Key, float[] Numbers)? Read(string word)
    {
        if (word.Split('=') is not [var key, var text])
            return null;
        var numbers = text.Split(',').Select(number => float.TryParse(number, CultureInfo.InvariantCulture, out float value) ? value : float.NaN).ToArray();
        return numbers.Contains(float.NaN) || numbers.Length < (key is "zoom" or "quality" ? 1 : 2) ? null : (key, numbers);
    }
}
