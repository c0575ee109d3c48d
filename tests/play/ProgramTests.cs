using System.Diagnostics;

namespace Tests.Play;

/// <summary>Starts the program itself, as a player does.</summary>
public class ProgramTests
{
    [Fact]
    public void The_program_draws_the_login_and_the_same_seed_gives_the_same_picture()
    {
        _ = PackedContent.Folder;
        byte[] picture = Draw();
        Assert.Equal(picture, Draw());
        var shot = Texture2D.Read("shot", picture);
        Assert.Equal((667, 375), (shot.Width, shot.Height));
        Assert.True(CountColours(shot) > 2000, "The picture shows next to nothing.");
    }

    [Theory]
    [InlineData("--fast")]
    [InlineData("--frames", "none")]
    [InlineData("--size")]
    [InlineData("--capture", "/no/such/folder/shot.png")]
    public void A_wrong_option_is_one_line_and_code_2(params string[] words)
    {
        var (code, said) = Run(words);
        Assert.Equal(2, code);
        Assert.Single(said.Trim().Split('\n'));
    }

    [Fact]
    public void A_home_that_cannot_be_written_is_one_line_and_code_1()
    {
        var (code, said) = Run("--headless", "--home", "/dev/null/home");
        Assert.Equal(1, code);
        Assert.Contains("/dev/null/home", Assert.Single(said.Trim().Split('\n')));
    }

    [Fact]
    public void Without_drawing_no_picture_is_left_behind()
    {
        string file = Path.Combine(Path.GetTempPath(), Guid.NewGuid() + ".png");
        Assert.Equal(1, Run("--headless", "--frames", "1", "--capture", file).Code);
        Assert.False(File.Exists(file));
    }

    static byte[] Draw()
    {
        string home = Directory.CreateTempSubdirectory("school-").FullName, file = Path.Combine(home, "shot.png");
        try
        {
            var (code, said) = Run("--offscreen", "--frames", "120", "--seed", "5", "--capture", file, "--size", "667x375", "--seed", "1", "--home", home);
            Assert.True(code == 0, said);
            return File.ReadAllBytes(file);
        }
        finally
        {
            Directory.Delete(home, recursive: true);
        }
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
