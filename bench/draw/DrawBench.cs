namespace Bench.Draw;

/// <summary>
/// Draws two scenes in memory, as large as the game's window at first, and prints what a frame costs: many figures without
/// any finery, and the school with its full look.
/// </summary>
static class DrawBench
{
    const int WarmUp = 60, Frames = 200;

    public static int Run(string[] arguments)
    {
        ContentTypes.Add(typeof(Game).Assembly);
        Measure("plain", "200 figures, 300 boxes, a panel of text", quality: 0, PlainScene.Open, goal: 12);
        Measure("school", "with its full look", quality: 1, SampleScene.Open, goal: 25);
        return 0;
    }

    static void Measure(string name, string what, int quality, Action open, int goal)
    {
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Seed = 1, Home = Directory.CreateTempSubdirectory("school-").FullName, Packaged = PackedContent.Folder });
        Quality.SetLevel(quality);
        Quality.Fog = quality > 0;
        open();
        App.RunFrames(WarmUp);

        var pixel = new Texture2D(1, 1, PixelFormat.Rgb);
        var times = FrameTimes.Measure(Frames, () => pixel.ReadScreen(new Rect(0, 0, 1, 1), 0, 0)); // reading waits until all is drawn
        Console.WriteLine($"{name}: {what}, {App.Form.Window.Width} × {App.Form.Window.Height}, {App.Form.Painter.CardName}");
        Console.WriteLine($"  median {times.Median:0.0} ms (goal {goal}), 9 of 10 within {times.Share(0.9):0.0} ms, at most {times.MostBytes} bytes allocated a frame");
        Console.WriteLine($"  {times.Work}; on average: {times}");
        SavePicture(name);
        App.Stop();
    }

    /// <summary>So that nobody measures an empty picture.</summary>
    static void SavePicture(string name)
    {
        var picture = new Texture2D(App.Form.Window.Width, App.Form.Window.Height, PixelFormat.Rgb);
        picture.ReadScreen(new Rect(0, 0, picture.Width, picture.Height), 0, 0);
        string folder = Directory.CreateDirectory("build/pictures").FullName, file = $"{folder}/{name}.png";
        File.WriteAllBytes(file, picture.ToPng());
        Console.WriteLine($"  picture: {file}");
    }
}
