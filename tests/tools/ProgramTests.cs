using System.Diagnostics;

namespace Tests.Tools;

public class ProgramTests
{
    [Theory]
    [InlineData("check", "/dev/null/content")]
    [InlineData("panel", "Tip/Main", "/dev/null/picture.png")]
    public void A_folder_that_cannot_be_used_is_one_line_and_code_1(params string[] words)
    {
        using var program = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Tools.dll"), .. words])
        {
            RedirectStandardError = true,
            WorkingDirectory = Repository.Root,
        })!;
        Assert.Contains(words[^1], Assert.Single(program.StandardError.ReadToEnd().Trim().Split('\n')));
        Assert.True(program.WaitForExit(10_000));
        Assert.Equal(1, program.ExitCode);
    }
}
