using System.Diagnostics;
using System.Text.Json;
using Xunit.Abstractions;

namespace Tests.Running;

/// <summary>
/// A worker as the shared run sees it. It ends, with all that it has started, when a test ends or hangs it, and after a failure,
/// which may have left the game running.
/// </summary>
sealed class WorkerProcess : IDisposable
{
    /// <summary>The reason for an end stands above a whole stack.</summary>
    const int MostLines = 200;

    static readonly TimeSpan Patience = TimeSpan.FromMinutes(4);

    readonly Process process;
    readonly Queue<string> said = [];

    /// <param name="folder">For whatever its tests write.</param>
    public WorkerProcess(string folder)
    {
        process = Process.Start(new ProcessStartInfo("dotnet", [typeof(WorkerProcess).Assembly.Location, Worker.Option])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["TMPDIR"] = folder },
        })!;
        process.ErrorDataReceived += (_, line) => Keep(line.Data);
        process.BeginErrorReadLine();
    }

    public bool HasEnded { get; private set; }

    /// <param name="tests">Of one class.</param>
    public void Run(ITestCase[] tests, Action<TestResult> report)
    {
        bool hasFailed = false;
        try
        {
            process.StandardInput.WriteLine($"{tests[0].TestMethod.TestClass.Class.Name} {string.Join(' ', tests.Select(test => test.UniqueID))}");
            while (true)
            {
                string? line = process.StandardOutput.ReadLineAsync().WaitAsync(Patience).Result;
                if (line == "")
                    break;
                if (!(line ?? throw new IOException()).StartsWith('{')) // a library may say something too
                    continue;
                var result = JsonSerializer.Deserialize<TestResult>(line)!;
                hasFailed |= result.Failure != null;
                report(result);
            }
            if (hasFailed)
                Dispose();
        }
        catch (Exception e) when (e is IOException or AggregateException { InnerException: TimeoutException })
        {
            if (e is IOException)
                process.WaitForExit(TimeSpan.FromSeconds(10));
            Dispose();
            string what = e is IOException ? $"The process of this test has ended with code {process.ExitCode}." : $"This test hangs: nothing came of it for {Patience.TotalMinutes} minutes.";
            lock (said)
                report(new TestResult(tests[0].DisplayName, 0, $"{what} The process said last:\n{string.Join('\n', said)}"));
        }
    }

    public void Dispose()
    {
        if (HasEnded)
            return;
        HasEnded = true;
        Worker.End(process.Id);
        process.Kill();
        process.WaitForExit();
    }

    void Keep(string? line)
    {
        lock (said)
        {
            said.Enqueue(line ?? "");
            if (said.Count > MostLines)
                said.Dequeue();
        }
    }
}
