using Tools;

namespace Tests.Tools;

public class ContentTests(ContentCopy copy) : EngineTest, IClassFixture<ContentCopy>
{
    /// <summary>Packs into the project's own folder, where only what has changed is made anew.</summary>
    [Fact]
    public void The_content_of_the_game_has_no_mistakes() =>
        Assert.Empty(CheckCommand.Find(Repository.Content, ContentCopy.Client, Path.Combine(Repository.Root, "build")));

    /// <summary>Each line breaks a copy of the real content in one place.</summary>
    [Theory]
    [InlineData("scripts/Main.lua", "", "function Main(", "scripts/Main.lua:1: ")]
    [InlineData("scripts/Main.lua", "", "require 'Logic.Nothing'", "scripts/Main.lua:1: there is no script \"Logic.Nothing\"")]
    [InlineData("tables/BuildingTemplate.lua", "iBuildLevel = level", "iLevel = level", "row 10101: iBuildLevel is missing")]
    [InlineData("tables/BuildingTemplate.lua", "1, 1101, 5", "1, 1109, 5", "row 10101: nBuildModelId is 1109, and ClientModelTemplate has no such row")]
    [InlineData("tables/BuildingTemplate.lua", "5, 5, 40288", "5, 5, 1", "row 10101: nGridIndex is 1, which lies outside the ground of the school")]
    [InlineData("tables/BiologyTemplate.lua", "12101, 12103", "12101, 12101", "row 111: there is nothing from iDialogStart to iDialogEnd")]
    [InlineData("tables/ClientModelTemplate.lua", "build_trade", "build_trad", "row 1601: szModelName is \"build_trad\", and no bundle")]
    [InlineData("models/build_trade.model", "function=yes", "", "row 10600: its model build_trade has no point fx_BuildingPoint")]
    [InlineData("interface/Login/Main.ui", "button ", "buton ", "interface/Login/Main.ui:")]
    [InlineData("scenes/m101/m101.scene", "use ground", "use grund", "scenes/m101/m101.scene:2: no bundle has the SceneObject \"grund\"")]
    [InlineData("shared/Effects/spark.material", "texture _Main", "texure _Main", "shared/Effects/spark.material:2: \"texure\" is none of")]
    [InlineData("shared/Effects/spark.material", "_MainTex", "_MainTxt", "spark.material:2: the shader \"Effect/Glow\" has no property \"_MainTxt\"")]
    [InlineData("shaders/Effect/Glow.shader", "Effect/Glow", "Effect/Glaw", "shaders/Effect/Glow.shader:1: the shader calls itself")]
    [InlineData("bundles.txt", "shared ", "shard ", "content/shared/Effects/spark.material:1: no line of bundles.txt packs this file")]
    [InlineData("bundles.txt", "file UI/BoxTip", "file UI/BoxTop", "there is no bundle \"UI/BoxTop\"")]
    [InlineData("bundles.txt", "BuildABs/Other/", "BuildABs/Others/", "the client knows no bundles \"BuildABs/Others/…\"")]
    [InlineData("builtin/layers.txt", "layer Npc", "layer Nps", "builtin/layers.txt has no layer \"Npc\"")]
    [InlineData("builtin/Login.scene", "tag=MainCamera", "tag=MainCamra", "nobody asks for the tag \"MainCamra\"")]
    [InlineData("interface/MainPanel/Main.ui", "btnQuit", "btnQuiet", "no part of the interface has \"btnQuit\"")]
    public void A_wrong_name_is_reported_with_file_and_line(string file, string old, string text, string expected)
    {
        string path = $"{copy.Content}/{file}", before = File.ReadAllText(path);
        File.WriteAllText(path, old == "" ? text : before.Replace(old, text));
        var mistakes = CheckCommand.Find(copy.Content, ContentCopy.Client, copy.Build);
        File.WriteAllText(path, before);
        Assert.Contains(mistakes, mistake => mistake.ToString().Contains(expected));
    }
}
