namespace Tests.Resources;

public class ManifestTests : EngineTest
{
    static readonly string[] Lines =
    [
        "", "ABMFT", "a.ab", "h1", "f1", "ui.main_panel", "1", "2", "b.ab", "c.ab", "anything",
        "b.ab", "h2", "f2", "same", "2", "0", "", "c.ab", "h3", "f3", "same", "1", "0",
    ];

    [Fact]
    public void Records_are_read_with_every_kind_of_line_end()
    {
        foreach (string end in new[] { "", "\r" })
        {
            var reader = new ABManifestReader();
            reader.ReadByLines([.. Lines.Select(line => line + end)]);
            Assert.Equal(["a.ab", "b.ab", "c.ab"], reader.manifestMap.Keys);
            Assert.Equal(["b.ab", "c.ab"], reader.GetABMFData("a.ab")!.dependencies);
            Assert.Equal("a.ab", reader.GetFullNameByHead("UI\\Main Panel."));
            Assert.Equal("b.ab", reader.GetFullNameByHead("Same"));
            Assert.Null(reader.GetFullNameByHead("none"));
            Assert.Equal("f3", reader.GetFileHashByFullName("c.ab"));
            reader.Analyze();
            Assert.Same(reader.GetABMFData("c.ab"), reader.GetABMFData("a.ab")!.dependList[1]);
        }
    }

    [Theory]
    [InlineData("UI\\Main Panel.", "ui.main_panel")]
    [InlineData("a.b.", "a.b")]
    [InlineData("a.b..", "a.b.")]
    [InlineData("BuildABs/Sound/", "buildabs.sound")]
    public void Head_names_have_one_form(string name, string form) => Assert.Equal(form, ABManifestReader.RemapABHeadName(name));

    [Fact]
    public void A_damaged_list_keeps_the_whole_records_before_the_fault()
    {
        foreach (var (lines, count) in new (string[], int)[]
        {
            (Lines[..^1], 2), (Lines[..8], 0), ([.. Lines[..16], "many", .. Lines[17..]], 1), ([.. Lines[..16], "2000000000", .. Lines[17..]], 1),
        })
        {
            Errors.Clear();
            var reader = new ABManifestReader();
            reader.ReadByLines(lines);
            Assert.Equal(count, reader.manifestMap.Count);
            Assert.Single(Errors);
        }
    }

    [Fact]
    public void Names_that_lead_out_of_the_folder_and_second_records_are_left_out()
    {
        var reader = new ABManifestReader();
        reader.ReadByLines([.. Lines, "", "../x.ab", "", "", "x", "1", "0", "", "a.ab", "", "", "other", "1", "0", "", "d.ab", "", "", "d", "1", "0"]);
        Assert.Equal(["a.ab", "b.ab", "c.ab", "d.ab"], reader.manifestMap.Keys);
        Assert.Equal(2, Errors.Count);
        Assert.Equal(2, reader.GetABMFData("a.ab")!.dependencies.Length);
    }

    [Fact]
    public void The_byte_form_says_the_same()
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write("ABMFB"u8);
        writer.Write(3);
        foreach (string word in new[] { "a.ab", "hash", "head" })
            writer.Write(word);
        foreach (int number in new[] { 0, 1, 2, 1, 1 })
            writer.Write(number);
        writer.Write("b.ab");
        writer.Write("");
        stream.Position = 0;
        var reader = new ABManifestBinaryReader();
        reader.Read(stream);
        Assert.Equal(["b.ab"], reader.GetABMFData(reader.GetFullNameByHead("head"))!.dependencies);

        var text = new ABManifestReader();
        text.Read(new MemoryStream("other"u8.ToArray()));
        Assert.Empty(text.manifestMap);
        text.Read(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(string.Join('\n', Lines[1..]))));
        Assert.Equal(3, text.manifestMap.Count);
    }
}
