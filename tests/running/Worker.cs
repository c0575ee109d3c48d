using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Text.Json;
using Xunit.Abstractions;

namespace Tests.Running;

/// <summary>One of the processes that share the tests: it reads a class and which of its tests to run, and answers with results and an empty line.</summary>
static class Worker
{
    public const string Option = "--worker";

    const int Killed = 9;

    public static int Run()
    {
        _ = StartGroup();
        var orders = new BlockingCollection<string>();
        new Thread(() => Listen(orders)) { IsBackground = true }.Start();
        using var answers = new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true };
        Console.SetOut(Console.Error); // tests may say what they like
        var tests = new TestCases();
        var known = new Dictionary<string, Dictionary<string, ITestCase>>();
        foreach (string order in orders.GetConsumingEnumerable())
        {
            string[] words = order.Split(' ');
            if (!known.TryGetValue(words[0], out var found))
                known[words[0]] = found = tests.Find(words[0]).ToDictionary(test => test.UniqueID);
            tests.Run([.. words.Skip(1).Select(id => found[id])], result => answers.WriteLine(JsonSerializer.Serialize(result)));
            answers.WriteLine();
        }
        return 0;
    }

    /// <summary>Ends a worker with all that its tests have started, such as screens and games.</summary>
    public static void End(int worker) => _ = Signal(-worker, Killed);

    /// <summary>However the shared run ends, no worker outlives it.</summary>
    static void Listen(BlockingCollection<string> orders)
    {
        while (Console.ReadLine() is { } order)
            orders.Add(order);
        End(Environment.ProcessId);
    }

    [DllImport("libc", EntryPoint = "setsid")]
    static extern int StartGroup();

    [DllImport("libc", EntryPoint = "kill")]
    static extern int Signal(int process, int signal);
}
