using Tools;

namespace Tests.Tools;

public class ContentTests(ContentCopy copy) : EngineTest, IClassFixture<ContentCopy>
{
    /// <summary>Packs into the project's own folder, where only what has changed is made anew.</summary>
    [Fact]
    public void The_content_of_the_game_has_no_mistakes() => Assert.Empty(Find(Repository.Content, Path.Combine(Repository.Root, "build")));

    /// <summary>Each line breaks a copy of the real content in one place; there is one for each kind of mistake.</summary>
    [Theory]
    // scripts
    [InlineData("scripts/Main.lua", "", "function Main(", "scripts/Main.lua:1: ")]
    [InlineData("scripts/Main.lua", "", "require 'Logic.Nothing'", "scripts/Main.lua:1: there is no script \"Logic.Nothing\"")]
    [InlineData("scripts/Main.lua", "", "-- a comment\nUtil.Logg('x')", "scripts/Main.lua:2: Util has no \"Logg\" for scripts")]
    [InlineData("scripts/Main.lua", "", "LuaHelper.GetObjectManager():Paint()", "Main.lua:1: ObjectManager has no \"Paint\" for scripts")]
    [InlineData("scripts/Main.lua", "", "local role = GameRoleInfo() role.serverNme = 'x'", "Main.lua:1: GameRoleInfo has no \"serverNme\" for scripts")]
    [InlineData("scripts/Main.lua", "", "Utill.Log('x')", "scripts/Main.lua:1: nothing is called \"Utill\"")]
    [InlineData("scripts/Module/Guests.lua", "'BiologyTemplate').szName", "'BiologyTemplate').szNome", "nothing has a field \"szNome\"")]
    [InlineData("scripts/Logic/Game.lua", "Game.OnInitOK", "Game.OnInitOk", "no script has the function Game.OnInitOK")]
    [InlineData("scripts/UI/BuildingMain/DiscipleCtrl.lua", "'btnHeal'", "'btnHeel'", "no part of the interface has \"btnHeel\"")]
    // tables
    [InlineData("tables/fields.txt", "table ItemTemplate", "table ItemTempl", "expected: table NAME")]
    [InlineData("tables/BuildingTemplate.lua", "iBuildLevel = level", "iLevel = level", "row 10101: iBuildLevel is missing")]
    [InlineData("tables/BuildingTemplate.lua", "iBuildLevel = level", "iBuildLevel = 'one'", "row 10101: iBuildLevel is no number")]
    [InlineData("tables/BuildingTemplate.lua", "1, 1101, 5", "1, 1109, 5", "row 10101: nBuildModelId is 1109, and ClientModelTemplate has no such row")]
    [InlineData("tables/BuildingTemplate.lua", "5, 5, 40288", "5, 5, 1", "row 10101: nGridIndex is 1, which lies outside the ground of the school")]
    [InlineData("tables/BiologyTemplate.lua", "12101, 12103", "12101, 12101", "row 111: there is nothing from iDialogStart to iDialogEnd")]
    [InlineData("tables/ServerParameter.lua", "'31001,31003'", "'31001,31099'", "row 310: szValue names rows that ClientTextTemplate does not have")]
    [InlineData("tables/ClientModelTemplate.lua", "build_trade", "build_trad", "row 1601: szModelName is \"build_trad\", and no bundle")]
    // models, effects and scenes
    [InlineData("models/build_trade.model", "function=yes", "", "row 10600: its model build_trade has no point fx_BuildingPoint")]
    [InlineData("models/build_trade.model", "building cells=3,3 function=yes door=2.8", "prop", "row 10600: its model build_trade lacks the tag and layer BuildUnit")]
    [InlineData("models/build_trade.model", "  storey ", "  story ", "models/build_trade.model:5: \"story\" is none of: ")]
    [InlineData("scenes/m101/m101.scene", "use ground", "use grund", "scenes/m101/m101.scene:2: no bundle has the SceneObject \"grund\"")]
    [InlineData("builtin/Login.scene", "object UpdatePanel", "object Updates", "no scene has the object \"UpdatePanel\"")]
    [InlineData("builtin/Login.scene", "tag=MainCamera", "tag=MainCamra", "nobody asks for the tag \"MainCamra\"")]
    [InlineData("builtin/layers.txt", "layer Npc", "layer Nps", "builtin/layers.txt has no layer \"Npc\"")]
    [InlineData("trees/ai_BuyWeapon.tree", "QVAITree.QVMoveToTargetPos", "QVAITree.Fly", "trees/ai_BuyWeapon.tree:4: there is no task \"QVAITree.Fly\"")]
    [InlineData("shared/Effects/spark.material", "texture _Main", "texure _Main", "shared/Effects/spark.material:2: \"texure\" is none of")]
    [InlineData("shared/Effects/spark.material", "_MainTex", "_MainTxt", "spark.material:2: the shader \"Effect/Glow\" has no property \"_MainTxt\"")]
    [InlineData("shared/Effects/spark.painting", "soft-disc", "soft-disk", "spark.painting:1: \"soft-disk\" is none of")]
    [InlineData("shared/Effects/spin.controller", "  state", "  stat", "spin.controller:2: a machine has states, no \"stat\"")]
    [InlineData("data/actions/a2001.data", "skillId=11", "skilId=11", "a2001.data:3: UnitActionData has no setting \"skilId\"")]
    [InlineData("scenes/m101/meadow.scatter", "  keep from=-11", "  kep from=-11", "meadow.scatter:3: \"kep\" is none of")]
    [InlineData("stories/story_02/story_02.object", "SequencePlayer", "Sequencer", "story_02.object:3: there is no component \"Sequencer\"")]
    [InlineData("stories/story_02/story_02.sequence", "PlaySpecAnimTrack", "PlayTrack", "story_02.sequence:1: there is no track \"PlayTrack\"")]
    [InlineData("sounds/effects/odd.sound", "", "sound beat=1\n  phrase a \"8\"\n  flute play=a", "odd.sound:2: \"8\" is no note")]
    [InlineData("data/paths/odd.paths", "", "path scene=m101", "odd.paths:1: expected one line: paths")]
    [InlineData("shaders/Effect/Glow.shader", "Effect/Glow", "Effect/Glaw", "shaders/Effect/Glow.shader:1: the shader calls itself")]
    // the interface
    [InlineData("interface/Login/Main.ui", "button ", "buton ", "interface/Login/Main.ui:")]
    [InlineData("interface/look.txt", "colour ink ", "color ink ", "look.txt:3: expected: colour name")]
    [InlineData("interface/Skin/odd.pictures", "", "picture odd 8 8\n  bocks 0 0 8 8", "odd.pictures:2: \"bocks\" is none of")]
    [InlineData("interface/MainPanel/Main.ui", "MainPanel/face", "MainPanel/fase", "there is no \"MainPanel/fase\"")]
    [InlineData("interface/MainPanel/Main.ui", "btnQuit", "btnQuiet", "no part of the interface has \"btnQuit\"")]
    // how it is packed
    [InlineData("bundles.txt", "shared ", "shard ", "content/shared/Effects/spark.material:1: no line of bundles.txt packs this file")]
    [InlineData("bundles.txt", "file UI/BoxTip", "file UI/BoxTop", "there is no bundle \"UI/BoxTop\"")]
    [InlineData("bundles.txt", "BuildABs/Other/", "BuildABs/Others/", "the client knows no bundles \"BuildABs/Others/…\"")]
    [InlineData("bundles.txt", "BuildABs/Shader/Shader", "BuildABs/Shader/Shades", "no bundle \"BuildABs/Shader/Shader\" is packed")]
    public void A_planted_mistake_is_found(string file, string old, string text, string expected)
    {
        string path = $"{copy.Content}/{file}";
        string? before = File.Exists(path) ? File.ReadAllText(path) : null;
        string after = old == "" ? text : before!.Replace(old, text);
        Assert.NotEqual(before, after);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, after);
        var mistakes = Find(copy.Content, copy.Build);
        if (before != null)
            File.WriteAllText(path, before);
        else
            File.Delete(path);
        Assert.Contains(mistakes, mistake => mistake.ToString().Contains(expected));
    }

    /// <summary>The packer leaves a bundle alone whose sources are the same.</summary>
    [Fact]
    public void What_was_packed_for_an_older_program_is_found()
    {
        var packer = new Packer(copy.Content, copy.Build);
        packer.Run();
        string bundle = $"{copy.Build}/packaged/AssetBundles/buildabs.config.aigraph.ai_buyweapon.ab";
        Assert.True(File.Exists(bundle));
        File.WriteAllBytes(bundle, BundleFormat.Write(BuildSettings.Identifier, [new("ai_BuyWeapon.tree", "GoneSince"u8.ToArray())]));
        var mistakes = new List<SourceMistake>();
        Check.RunAll(packer, ContentCopy.Client, mistakes);
        File.Delete(bundle);
        Assert.Equal("there is no task \"GoneSince\"", Assert.Single(mistakes).Text);
    }

    static List<SourceMistake> Find(string content, string build)
    {
        var packer = new Packer(content, build);
        var mistakes = packer.Run();
        Check.RunAll(packer, ContentCopy.Client, mistakes);
        return mistakes;
    }
}
