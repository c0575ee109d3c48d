using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Xunit.Abstractions;

namespace Tests.Running;

/// <summary>
/// Shares the tests out among as many processes as there are processors: the game lives in static state, so one process runs
/// one test at a time.
/// </summary>
sealed class SharedRun
{
    readonly ConcurrentQueue<ITestCase[]> waiting;
    readonly ConcurrentBag<WorkerProcess> workers = [];
    readonly List<TestResult> results = [];
    readonly List<PosixSignalRegistration> stops = []; // works as long as it is kept
    readonly string folder = Directory.CreateTempSubdirectory("tests-").FullName;

    /// <param name="words">Only tests whose names contain one of them.</param>
    public SharedRun(string[] words)
    {
        var tests = new TestCases().Find().Where(test => words.Length == 0 || words.Any(test.DisplayName.Contains));
        // what the tests of a class share is made once
        waiting = new(tests.GroupBy(test => HasFixture(test) ? test.TestMethod.TestClass.Class.Name : test.UniqueID).Select(group => group.ToArray()));
        AppDomain.CurrentDomain.ProcessExit += (_, _) => End();
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM })
            stops.Add(PosixSignalRegistration.Create(signal, _ => Environment.Exit(1)));
    }

    /// <summary>The last line is "N passed, N failed".</summary>
    public int Run()
    {
        Console.WriteLine($"Running the tests in {Environment.ProcessorCount} processes");
        var threads = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(Work)).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());

        int failed = results.Count(result => result.Failure != null);
        Console.WriteLine(results.Count == 0 ? "No test ran." : "The slowest: " + string.Join(", ", results.OrderByDescending(result => result.Seconds).Take(3)));
        Console.WriteLine($"{results.Count - failed} passed, {failed} failed");
        return failed > 0 || results.Count == 0 ? 1 : 0;
    }

    void Work()
    {
        WorkerProcess? worker = null;
        while (waiting.TryDequeue(out var tests))
        {
            if (worker is null or { HasEnded: true })
                workers.Add(worker = new WorkerProcess(folder));
            worker.Run(tests, Report);
        }
        worker?.Dispose();
    }

    /// <summary>Also when somebody stops the run: no process, screen or file of a test stays.</summary>
    void End()
    {
        waiting.Clear();
        Monitor.Enter(results); // nobody reports what ends here
        foreach (var worker in workers)
            worker.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static bool HasFixture(ITestCase test) => test.TestMethod.TestClass.Class.ToRuntimeType().GetInterfaces()
        .Any(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IClassFixture<>));

    void Report(TestResult result)
    {
        lock (results)
        {
            results.Add(result);
            if (result.Failure != null)
                Console.WriteLine($"FAILED {result}\n{result.Failure}\n");
            else if (results.Count % 200 == 0)
                Console.WriteLine($"{results.Count} done");
        }
    }
}
