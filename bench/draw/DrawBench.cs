using System.Diagnostics;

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
        Measure("plain", "200 figures, 300 boxes, a panel of text", quality: 0, PlainScene.Open, goal: 16);
        Measure("school", "with its full look", quality: 1, SampleScene.Open, goal: 33);
        return 0;
    }

    static void Measure(string name, string what, int quality, Action open, int goal)
    {
        App.Start(new EngineOptions { Form = RunForm.Offscreen, Seed = 1, Home = Directory.CreateTempSubdirectory("school-").FullName });
        Quality.SetLevel(quality);
        Quality.Fog = quality > 0;
        open();
        App.RunFrames(WarmUp);

        double[] times = new double[Frames], phases = new double[Enum.GetValues<Phase>().Length];
        long most = 0;
        for (int i = 0; i < Frames; i++)
        {
            long allocated = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            App.RunFrames(1);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            most = Math.Max(most, GC.GetAllocatedBytesForCurrentThread() - allocated);
            for (int phase = 0; phase < phases.Length; phase++)
                phases[phase] += App.Timers.Last[phase] / Frames;
        }
        Array.Sort(times);
        Console.WriteLine($"{name}: {what}, {App.Form.Window.Width} × {App.Form.Window.Height}, {App.Form.Painter.CardName}");
        Console.WriteLine($"  median {times[Frames / 2]:0.0} ms (goal {goal}), 9 of 10 within {times[Frames * 9 / 10]:0.0} ms, at most {most} bytes allocated a frame");
        Console.WriteLine("  on average: " + string.Join(", ", Enum.GetValues<Phase>().Where(phase => phases[(int)phase] >= 0.05)
            .Select(phase => $"{phase.ToString().ToLowerInvariant()} {phases[(int)phase]:0.0} ms")));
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
