using System.Text.Json;

namespace Tests.Running;

/// <summary>One of the processes that share the tests: it reads a class and which of its tests to run, and answers with results and an empty line.</summary>
static class Worker
{
    public const string Option = "--worker";

    public static int Run()
    {
        using var answers = new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true };
        Console.SetOut(Console.Error); // tests may say what they like
        var tests = new TestCases();
        var known = new Dictionary<string, Dictionary<string, Xunit.Abstractions.ITestCase>>();
        while (Console.ReadLine()?.Split(' ') is [var type, .. var ids])
        {
            if (!known.TryGetValue(type, out var found))
                known[type] = found = tests.Find(type).ToDictionary(test => test.UniqueID);
            tests.Run([.. ids.Select(id => found[id])], result => answers.WriteLine(JsonSerializer.Serialize(result)));
            answers.WriteLine();
        }
        return 0;
    }
}
