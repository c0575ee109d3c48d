using System.Diagnostics;
using System.Globalization;

namespace Tools;

/// <summary>Draws a packed scene as its camera sees it, with models put where they are wanted.</summary>
static class ShowScene
{
    const float CameraBehind = 77, CameraHeight = 60;

    public static int Run(string[] arguments)
    {
        if (arguments is not [var file, var name, .. var rest])
        {
            Console.Error.WriteLine("show-scene needs a picture and a scene: show-scene school.png m101 [at=x,z] [zoom=25] [MODEL=x,z,turn …]");
            return 2;
        }
        ContentTypes.Add(typeof(Game).Assembly);
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Packaged = "build/packaged" });
        var content = new PackedContent(Folders.Packaged);
        Scenes.Load(name, additive: false);
        App.RunFrames(2);
        var camera = Camera.Main ?? throw new InvalidOperationException($"The scene {name} has no main camera.");
        foreach (var (key, numbers) in rest.Select(Read))
        {
            if (key == "at")
                camera.Transform.Position = new Vector3(numbers[0], CameraHeight, numbers[1] + CameraBehind);
        }
        foreach (var (key, numbers) in rest.Select(Read))
        {
            if (key == "zoom")
                camera.Transform.Position += camera.Transform.Forward * numbers[0];
            else if (key == "quality")
                Quality.SetLevel((int)numbers[0]);
            else if (key != "at" && content.Templates("buildabs.").FirstOrDefault(template => template.Name.Equals(key, StringComparison.OrdinalIgnoreCase)) is { } model)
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

    static (string Key, float[] Numbers) Read(string word)
    {
        string[] parts = word.Split('=');
        return (parts[0], [.. parts[^1].Split(',').Select(number => float.Parse(number, CultureInfo.InvariantCulture))]);
    }
}
