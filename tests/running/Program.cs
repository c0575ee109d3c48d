namespace Tests.Running;

static class Program
{
    /// <summary>Runs all tests, or those whose names contain one of the words. Without it "dotnet test" would bring a start of its own.</summary>
    static int Main(string[] words) => words is [Worker.Option] ? Worker.Run() : new SharedRun(words).Run();
}
