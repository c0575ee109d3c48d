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
        var times = FrameTimes.Measure(Frames);
        Console.WriteLine($"300 buildings: 99 of 100 frames within {times.Share(0.99):0.00} ms (goal 5), median {times.Median:0.00} ms");
        Console.WriteLine($"  {times}; {times.Wasteful} of {Frames} frames allocate, at most {times.MostBytes} bytes");
        return 0;
    }
}
