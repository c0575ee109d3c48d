using Tests.Combat;

namespace Bench;

/// <summary>Two sides in the middle of a fight, without drawing. Nobody falls, so that all frames are alike.</summary>
static class FightBench
{
    const int Frames = 900;
    const long Life = long.MaxValue / 2;

    public static int Run(string[] arguments)
    {
        Measure(5, 20, 2);
        Measure(50, 50, 6);
        return 0;
    }

    static void Measure(int disciples, int monsters, double goal)
    {
        using var fight = new PlayedFight();
        fight.Face(disciples, monsters, Life, strength: 10);
        fight.Begin();
        App.RunFrames(300);
        var times = FrameTimes.Measure(Frames);
        Console.WriteLine($"{disciples} against {monsters}: 99 of 100 frames within {times.Share(0.99):0.00} ms (goal {goal}), median {times.Median:0.00} ms");
        Console.WriteLine($"  {times}; {times.Wasteful} of {Frames} frames allocate, at most {times.MostBytes} bytes");
    }
}
