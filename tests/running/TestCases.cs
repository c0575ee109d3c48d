using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Tests.Running;

/// <summary>The tests of this program, found and run by xUnit.</summary>
sealed class TestCases
{
    readonly Settings settings = new();
    readonly XunitTestFramework framework = new(new Listener(_ => { }));
    readonly ITestFrameworkDiscoverer finder;
    readonly ITestFrameworkExecutor executor;

    public TestCases()
    {
        var assembly = Assembly.GetExecutingAssembly();
        finder = framework.GetDiscoverer(Reflector.Wrap(assembly));
        executor = framework.GetExecutor(assembly.GetName());
    }

    /// <param name="type">Only those of one class.</param>
    public List<ITestCase> Find(string? type = null)
    {
        var found = new List<ITestCase>();
        using var end = new ManualResetEventSlim();
        var listener = new Listener(message =>
        {
            if (message is ITestCaseDiscoveryMessage discovery)
                found.Add(discovery.TestCase);
            if (message is IDiscoveryCompleteMessage)
                end.Set();
        });
        if (type == null)
            finder.Find(false, listener, settings);
        else
            finder.Find(type, false, listener, settings);
        end.Wait();
        return found;
    }

    /// <param name="tests">Of one class.</param>
    public void Run(IReadOnlyList<ITestCase> tests, Action<TestResult> report)
    {
        using var end = new ManualResetEventSlim();
        executor.RunTests(tests, new Listener(message =>
        {
            if (message is ITestPassed or ITestFailed)
                report(TestResult.Of((ITestResultMessage)message));
            else if (message is ITestAssemblyFinished)
                end.Set();
            else if (message is IFailureInformation failure and not ITestFailed)
                report(new TestResult("after " + tests.First().DisplayName, 0, TestResult.Tell(failure)));
        }), settings);
        end.Wait();
    }

    sealed class Listener(Action<IMessageSinkMessage> hear) : LongLivedMarshalByRefObject, IMessageSink
    {
        public bool OnMessage(IMessageSinkMessage message)
        {
            hear(message);
            return true;
        }
    }

    sealed class Settings : ITestFrameworkDiscoveryOptions, ITestFrameworkExecutionOptions
    {
        readonly Dictionary<string, object?> values = [];

        public T GetValue<T>(string name) => values.TryGetValue(name, out object? value) ? (T)value! : default!;

        public void SetValue<T>(string name, T value) => values[name] = value;
    }
}
