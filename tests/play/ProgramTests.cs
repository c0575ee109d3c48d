using System.Diagnostics;

namespace Tests.Play;

/// <summary>Starts the program itself, as a player does.</summary>
public class ProgramTests
{
    [Fact]
    public void TheProgramDrawsAPicture()
    {
        _ = PackedContent.Folder;
        string home = Directory.CreateTempSubdirectory("school-").FullName, file = Path.Combine(home, "shot.png");
        try
        {
            var (code, said) = Run("--offscreen", "--frames", "60", "--capture", file, "--size", "667x375", "--home", home);
            Assert.True(code == 0, said);
            var picture = Texture2D.Read("shot", File.ReadAllBytes(file));
            Assert.Equal((667, 375), (picture.Width, picture.Height));
            Assert.True(CountColours(picture) > 2000, "The picture shows next to nothing.");
        }
        finally
        {
            Directory.Delete(home, recursive: true);
        }
    }

    [Theory]
    [InlineData("--fast")]
    [InlineData("--frames", "none")]
    [InlineData("--size")]
    public void AWrongOptionIsOneLineAndCodeTwo(params string[] words)
    {
        var (code, said) = Run(words);
        Assert.Equal(2, code);
        Assert.Single(said.Trim().Split('\n'));
    }

    static (int Code, string Said) Run(params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Client.dll"), .. words])
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        };
        using var program = Process.Start(start)!;
        var output = program.StandardOutput.ReadToEndAsync();
        string errors = program.StandardError.ReadToEnd();
        if (!program.WaitForExit(TimeSpan.FromMinutes(2)))
            program.Kill();
        return (program.ExitCode, errors + output.Result);
    }

    static int CountColours(Texture2D picture)
    {
        var colours = new HashSet<Colour32>();
        foreach (var pixel in picture.Pixels)
            colours.Add(pixel);
        return colours.Count;
    }
}
