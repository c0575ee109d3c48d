using Tests.Combat;

namespace Bench;

/// <summary>Two sides in the middle of a fight. Nobody falls, so that all frames are alike.</summary>
static class FightBench
{
    const int Frames = 900;
    const long Life = 1_000_000;

    public static int Run(string[] arguments)
    {
        if (arguments is ["drawn"])
        {
            MeasureDrawn();
            return 0;
        }
        Measure(5, 20, 2);
        Measure(50, 50, 6);
        return 0;
    }

    static void MeasureDrawn()
    {
        using var fight = new PlayedFight(isDrawn: true);
        fight.Face(5, 20, Life, strength: 10);
        fight.Begin();
        App.RunFrames(200);
        var pixel = new Texture2D(1, 1, PixelFormat.Rgb);
        var times = FrameTimes.Measure(200, () => pixel.ReadScreen(new Rect(0, 0, 1, 1), 0, 0)); // reading waits until all is drawn
        Console.WriteLine($"5 against 20, drawn: 99 of 100 frames within {times.Share(0.99):0.0} ms (goal 33), median {times.Median:0.0} ms; {times.Work}; {times}");
        Tests.School.PlayedSchool.SavePicture("fight");
    }

    static void Measure(int disciples, int monsters, double goal)
    {
        using var fight = new PlayedFight();
        fight.Face(disciples, monsters, Life, strength: 10);
        fight.Begin();
        App.RunFrames(1500); // all code has run often enough to be compiled in earnest
        var times = FrameTimes.Measure(Frames);
        Console.WriteLine($"{disciples} against {monsters}: 99 of 100 frames within {times.Share(0.99):0.00} ms (goal {goal}), median {times.Median:0.00} ms");
        Console.WriteLine($"  {times}; {times.Waste}");
        var (quiet, wasteful) = fight.CountBetweenBlows(Frames);
        Console.WriteLine($"  {wasteful} of {quiet} frames between blows allocate");
    }
}
