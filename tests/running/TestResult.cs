using Xunit.Abstractions;

namespace Tests.Running;

/// <param name="Failure">What went wrong, if anything did.</param>
sealed record TestResult(string Name, double Seconds, string? Failure)
{
    public static TestResult Of(ITestResultMessage message) =>
        new(message.Test.DisplayName, (double)message.ExecutionTime, message is ITestFailed failure ? Tell(failure) : null);

    public override string ToString() => $"{Name} ({Seconds:0.0} s)";

    public static string Tell(IFailureInformation failure) =>
        string.Join('\n', failure.Messages.Zip(failure.StackTraces, (message, trace) => $"{message}\n{trace}"));
}
