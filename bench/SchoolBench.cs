using Tests.School;

namespace Bench;

/// <summary>The whole game with a school of 300 buildings, without drawing.</summary>
static class SchoolBench
{
    const int Frames = 500;

    public static int Run(string[] arguments)
    {
        using var school = new PlayedSchool();
        school.Enter();
        school.Crowd(300);
        App.RunFrames(1500); // all code has run often enough to be compiled in earnest
        var times = FrameTimes.Measure(Frames);
        Console.WriteLine($"300 buildings: 99 of 100 frames within {times.Share(0.99):0.00} ms (goal 5), median {times.Median:0.00} ms");
        Console.WriteLine($"  {times}; {times.Waste}");
        return 0;
    }
}
