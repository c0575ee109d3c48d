using Tools;

namespace Tests.Tools;

public class PackerTests : EngineTest
{
    readonly string root = Directory.CreateTempSubdirectory("packer-").FullName;

    public PackerTests()
    {
        Write("bundles.txt", """
            each texts BuildABs/Config/GridData/
            one  shaders BuildABs/Shader/Shader
            each models BuildABs/Model/
            file BuildABs/Config/GridData/fixed 0123.ab
            builtin builtin
            version 1.0.1
            next 1.0.2
              replace texts/b.txt old new
            """);
        Write("builtin/Sign.txt", "built in");
        Write("texts/a.txt", "a text");
        Write("texts/b.txt", "an old text");
        Write("texts/fixed.txt", "always at the same place");
        Write("shaders/Model/Diffuse.shader", "shader Model/Diffuse");
        Write("shaders/paint.material", "material shader=Model/Diffuse");
        Write("models/box.model", "prop material=paint\n  box size=1,2,3\n");
        Write("scripts/Main.lua", "return '你好'");
        Write("scripts/UI/Bag/BagCtrl.lua", "return 1");
        Write("tables/ItemTemplate.lua", "return {}");
    }

    string Packaged => $"{root}/build/packaged/AssetBundles";
    string Update => $"{root}/build/update/OBT/Android/StreamingAssets/AssetBundles";

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(root, recursive: true);
    }

    [Fact]
    public void Bundles_hold_what_the_client_looks_for()
    {
        Pack();
        Assert.Equal("a text", Open("buildabs.config.griddata.a.ab").Load<TextAsset>("a")!.Text);
        Assert.Equal("always at the same place", Open("0123.ab").Load<TextAsset>("fixed")!.Text);
        Assert.NotNull(Open("buildabs.shader.shader.ab").Load<Shader>("Model/Diffuse"));
        Assert.Equal(3, Open("buildabs.model.box.ab").Load<Mesh>("box")!.Bounds.Size.Z, 0.01f);
        Assert.Equal("built in", Bundle.Open($"{root}/build/packaged/{Assets.BuiltInFile}", 0)!.Load<TextAsset>("Sign")!.Text);

        string script = Open("lua.ab").Load<TextAsset>("Main.lua")!.Text;
        Assert.Equal("return '你好'", EncryptHelper.DesDecrypt(script, BuildSettings.Identifier));
        Assert.NotNull(Open("lua.bag.ab").Load("BagCtrl.lua"));
        Assert.NotNull(Open("lua.itemtemplate.ab").Load("ItemTemplate.lua"));
        Assert.NotNull(Open("lua.3rd.ab"));
    }

    [Fact]
    public void The_lists_name_every_bundle_and_what_it_needs()
    {
        Pack();
        string list = File.ReadAllText($"{Packaged}/allDepends.txt");
        Assert.StartsWith("ABMFT\n", list);
        string model = list[list.IndexOf("buildabs.model.box.ab", StringComparison.Ordinal)..];
        Assert.Equal(["buildabs.model.box", "1", "1", "buildabs.shader.shader.ab", ""], model.Split('\n')[3..8]);
        Assert.Equal("Version=1.0.1\n", File.ReadAllText($"{Packaged}/version.txt"));

        var files = File.ReadLines($"{Packaged}/files.txt").Select(line => line.Split('|')).ToDictionary(parts => parts[0], parts => parts[2]);
        Assert.Contains("allDepends.txt", files.Keys);
        Assert.Equal(Names(Packaged).Except(["files.txt", "version.txt"]), files.Keys.Order(StringComparer.Ordinal));
        Assert.All(files, file => Assert.Equal(file.Value, $"{new FileInfo($"{Packaged}/{file.Key}").Length}"));
    }

    [Fact]
    public void The_next_revision_differs_only_where_it_says_so()
    {
        Pack();
        Assert.Equal(Names(Packaged), Names(Update));
        var changed = Names(Update).Where(name => !File.ReadAllBytes($"{Packaged}/{name}").SequenceEqual(File.ReadAllBytes($"{Update}/{name}")));
        Assert.Equal(["allDepends.txt", "buildabs.config.griddata.b.ab", "files.txt", "version.txt"], changed);
        Assert.Equal("an new text", Bundle.Open($"{Update}/buildabs.config.griddata.b.ab", GameConst.packetNameDataLen)!.Load<TextAsset>("b")!.Text);
    }

    [Fact]
    public void Only_what_changed_is_written_and_what_is_gone_vanishes()
    {
        Pack();
        Assert.Equal(0, Pack());

        Write("texts/a.txt", "another text");
        Assert.Equal(7, Pack()); // the bundle and two lists, for client and server, and the packer's own notes
        File.Delete($"{root}/content/texts/a.txt");
        Pack();
        Assert.DoesNotContain("buildabs.config.griddata.a.ab", Names(Packaged).Concat(Names(Update)));

        Write("texts/a.txt", "a text");
        Pack();
        var before = Contents();
        Directory.Delete($"{root}/build", recursive: true);
        Pack();
        Assert.Equal(before, Contents());
    }

    [Theory]
    [InlineData("models/box.model", "prop material=paint\n  box size=1,2,3 colour=green", "2: \"green\" is no colour: #rrggbb or #rrggbbaa")]
    [InlineData("models/box.model", "prop material=paint\n\n  bax size=1", "3: \"bax\" is none of: ball, ")]
    [InlineData("models/box.model", "prop material=pain\n  box", "no bundle has the Material \"pain\"")]
    [InlineData("texts/x.object", "object x\n  component Lantern", "2: there is no component \"Lantern\"")]
    [InlineData("tables/Bag.lua", "", "1: the client would look for this in lua.bag, where UI/Bag lies")]
    [InlineData("bundles.txt", "next 1.0.2\n  replace texts/b.txt ol older", "2: there is no \"ol\" in texts/b.txt")]
    [InlineData("bundles.txt", "each texts A/\neach texts a/", "A/a and a/a would be one file, a.a.ab")]
    public void Mistakes_are_told_with_file_and_line_until_they_are_mended(string file, string text, string expected)
    {
        if (file == "bundles.txt")
            File.Delete($"{root}/content/texts/b.txt");
        Write(file, text);
        for (int run = 0; run < 2; run++)
        {
            var mistakes = new Packer($"{root}/content", $"{root}/build").Run();
            Assert.Contains(mistakes, mistake => mistake.ToString().Contains(expected) && mistake.File.EndsWith(Path.GetFileName(file)));
        }
    }

    int Pack()
    {
        var packer = new Packer($"{root}/content", $"{root}/build");
        Assert.Empty(packer.Run());
        return packer.Changes;
    }

    Bundle Open(string file) => Bundle.Open($"{Packaged}/{file}", GameConst.packetNameDataLen)!;

    Dictionary<string, string> Contents() => Directory.EnumerateFiles($"{root}/build", "*", SearchOption.AllDirectories)
        .ToDictionary(file => file, file => Convert.ToBase64String(File.ReadAllBytes(file)));

    static IEnumerable<string> Names(string folder) => Directory.EnumerateFiles(folder).Select(file => Path.GetFileName(file)).Order(StringComparer.Ordinal);

    void Write(string file, string text)
    {
        string path = $"{root}/content/{file}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
