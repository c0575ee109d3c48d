namespace Tests.UI;

public class PackageTests : StageTest
{
    [Theory]
    [InlineData("component 10 10\n  imge a 0 0", 2, "imge")]
    [InlineData("component 10 10 # remark\n\n  # remark\n  image a 0 0 colour=reddish", 4, "reddish")]
    [InlineData("component 10 10\n  text a 0 0 colr=#ffffff", 2, "colr")]
    [InlineData("component 10 10\n  text a 0 0 style=loud", 2, "loud")]
    [InlineData("component 10 10\n  text a 0", 2, "expected")]
    [InlineData("component 10 10\n  text a 0 zero", 2, "zero")]
    [InlineData("component 10 10\n  text a 0 0 text=\"open", 2, "quote")]
    [InlineData("component 10 10\n  text a 0 0\n  text a 0 0", 3, "already")]
    [InlineData("component 10 10\n  graph a 0 0\n    gear visible kind x", 3, "controller")]
    [InlineData("component 10 10\n  controller kind x y\n  graph a 0 0\n    gear visible kind z", 4, "\"z\"")]
    [InlineData("component 10 10\n  transition t\n    0 ghost alpha 1", 3, "element")]
    [InlineData("component 10 10\n  image a 0 0\n    text b 0 0", 3, "contain")]
    [InlineData("component 10 10\ncomponent 10 10", 2, "one component")]
    [InlineData("image 10 10", 1, "expected")]
    [InlineData("", 1, "one component")]
    public void Mistakes_are_reported_with_file_and_line(string text, int line, string about)
    {
        var package = PackageReader.Read(new PackageSource("Test", new Dictionary<string, string> { ["Main.ui"] = text }));
        var mistake = Assert.Single(package.Mistakes);
        Assert.StartsWith($"Test/Main.ui:{line}: ", mistake.ToString());
        Assert.Contains(about, mistake.Text);
    }

    [Fact]
    public void Sample_packages_are_sound()
    {
        AddContent();
        Assert.Empty(Packages.FindMissing());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Wrong_addresses_are_found_when_all_packages_are_there()
    {
        Packages.Add(new PackageSource("Test", new Dictionary<string, string>
        {
            ["Main.ui"] = "component 10 10\n  image a 0 0 picture=Test/none\n  button b 0 0 from=Test/Other\n  label c 0 0 from=Test/Main",
            ["Other.ui"] = "label 10 10",
        }));
        Assert.Equal(["Test/Main.ui:2", "Test/Main.ui:3", "Test/Main.ui:4"],
            Packages.FindMissing().Select(mistake => $"{mistake.File}:{mistake.Line}"));
    }

    [Fact]
    public void A_bundle_brings_a_package_with_painted_and_finished_pictures()
    {
        byte[] dot = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAADklEQVR4nGP4z8DwHwQBEPgD/U6VwW8AAAAASUVORK5CYII=");
        string path = Path.Combine(Folders.Persistent, "ui.test.ab");
        File.WriteAllBytes(path, BundleFormat.Write("com.vrek.school", new Dictionary<string, byte[]>
        {
            ["Face/look.txt"] = "colour ink #000000"u8.ToArray(),
            ["Face/Main.ui"] = "component 10 10\n  image a 0 0 picture=Face/dot\n  graph b 0 0 5 5 colour=ink"u8.ToArray(),
            ["Face/dot.png"] = dot,
            ["Face/bad.png"] = [1, 2, 3],
        }));
        var bundle = Bundle.Open(path, 15)!;
        Assert.Equal("Face", Packages.Add(bundle));
        Assert.Equal("Face/bad.png:1: this is no picture", Assert.Single(Errors));
        Assert.Equal(("Face/dot", null), (Packages.AddressOf("Face", "dot"), Packages.AddressOf("Face", "bad")));

        UIElement? arrived = null;
        Packages.CreateAsync("Face", "Main", element => arrived = element);
        Assert.Null(arrived);
        App.RunFrames(2);
        Assert.Equal(new Vector2(2, 1), ((UIComponent)arrived!).Child("a")!.Size);
        Assert.Null(Packages.Add("UI/Nothing"));
    }

    /// <summary>The parts that the host looks up, by kind.</summary>
    [Theory]
    [InlineData("UpdatePanel", "progressGroup:UIComponent btnFix:UIButton queTextItem:UILabel btnShiLing:UIButton listShiLing:UIList bgImg:UILoader")]
    [InlineData("Login", "inputAccount:UITextInput inputPassword:UITextInput btnEnter:UIButton btnBook:UIButton btnSdk:UIButton txtState:UIText")]
    [InlineData("Loading", "bar:UIProgressBar text:UIText")]
    [InlineData("MainPanel", "btnInfo:UIComponent btnBuild:UIButton btnTeam:UIButton btnShow:UIButton txtName:UIText txtSilver:UIText")]
    public void Sample_panels_hold_what_the_host_looks_up(string package, string parts)
    {
        AddContent();
        var panel = (UIComponent)Packages.Create(package, "Main")!;
        var names = parts.Split(' ').Select(part => part.Split(':')[0]);
        Assert.Equal(parts, string.Join(' ', names.Select(name => $"{name}:{panel.Child(name)?.GetType().Name}")));
    }
}
