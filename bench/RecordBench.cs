using System.Diagnostics;
using Tests.Protocol;

namespace Bench;

static class RecordBench
{
    public static int Run(string[] arguments)
    {
        var records = new SampleRecords();
        Measure("read into results", records.Read);
        Measure("written from bags", records.Write);
        return 0;
    }

    static void Measure(string what, Action action)
    {
        const int rounds = 2000;
        double[] times = new double[rounds];
        for (int warmUp = 0; warmUp < 5; warmUp++)
        {
            for (int i = 0; i < rounds; i++)
            {
                long start = Stopwatch.GetTimestamp();
                action();
                times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
            }
            Thread.Sleep(100); // the runtime puts better code in place meanwhile, in several steps
        }
        long before = GC.GetAllocatedBytesForCurrentThread();
        action();
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        Array.Sort(times);
        Console.WriteLine($"{SampleRecords.Count} records {what}: {times[rounds / 2]:0} µs (best {times[0]:0} µs), {allocated / 1024.0:0} KB allocated");
    }
}
