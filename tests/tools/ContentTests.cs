using Tools;

namespace Tests.Tools;

public class ContentTests(ContentCopy copy) : EngineTest, IClassFixture<ContentCopy>
{
    /// <summary>One for each kind of mistake: a file of the real content, what is changed in it (all of it when that is empty), and what must be said.</summary>
    static readonly (string File, string Old, string Text, string Expected)[] Planted =
    [
        // scripts
        ("scripts/OddA.lua", "", "function Main(", "scripts/OddA.lua:1: "),
        ("scripts/OddB.lua", "", "require 'Logic.Nothing'", "scripts/OddB.lua:1: there is no script \"Logic.Nothing\""),
        ("scripts/OddC.lua", "", "-- a comment\nUtil.Logg('x')", "scripts/OddC.lua:2: Util has no \"Logg\" for scripts"),
        ("scripts/OddD.lua", "", "LuaHelper.GetObjectManager():Paint()", "OddD.lua:1: ObjectManager has no \"Paint\" for scripts"),
        ("scripts/OddE.lua", "", "local role = GameRoleInfo() role.serverNme = 'x'", "OddE.lua:1: GameRoleInfo has no \"serverNme\" for scripts"),
        ("scripts/OddF.lua", "", "Utill.Log('x')", "scripts/OddF.lua:1: nothing is called \"Utill\""),
        ("scripts/Module/BuildingManager.lua", "'BiologyTemplate').szName", "'BiologyTemplate').szNome", "nothing has a field \"szNome\""),
        ("scripts/OddG.lua", "", "Events.Add('SchoolHiden', print)", "OddG.lua:1: no script sends the event \"SchoolHiden\""),
        ("scripts/OddH.lua", "", "Network.Send('Upgrad', {})", "OddH.lua:1: Protocol/Messages.lua has no message \"Upgrad\""),
        ("scripts/Logic/Game.lua", "Game.OnInitOK", "Game.OnInitOk", "no script has the function Game.OnInitOK"),
        ("scripts/UI/BuildingMain/DiscipleCtrl.lua", "'btnHeal'", "'btnHeel'", "no part of the interface has \"btnHeel\""),
        ("scripts/Module/PlayerAIManager.lua", "'ai_Dancing'", "'ai_Danzing'", "no tree \"ai_Danzing\" is packed"),
        ("scripts/Module/Boss.lua", "'Activity/boss'", "'Activity/bos'", "the interface has no \"Activity/bos\""),
        ("scripts/UI/Tip/Tip.lua", "'Tip', 'Wait'", "'Tip', 'Wit'", "the interface has no \"Tip/Wit\""),
        // tables
        ("tables/fields.txt", "table CoatardTemplate", "table CoatardTempl", "expected: table NAME"),
        ("tables/BuildingTemplate.lua", "iBuildLevel = level", "iLevel = level", "row 10101: iBuildLevel is missing"),
        ("tables/BuildingTemplate.lua", "iBuildLevel = level", "iBuildLevel = 'one'", "row 10101: iBuildLevel is no number"),
        ("tables/BuildingTemplate.lua", "1, 1101, 5", "1, 1109, 5", "row 10101: nBuildModelId is 1109, and ClientModelTemplate has no such row"),
        ("tables/BuildingTemplate.lua", "5, 5, 40288", "5, 5, 1", "row 10101: nGridIndex is 1, which lies outside the ground of the school"),
        ("tables/BuildingTemplate.lua", "  [10302] =", "  [10301] =", "BuildingTemplate.lua:19: there is already a row 10301"),
        ("tables/BuildingTemplate.lua", "  [10601] =", "  [10609] =", "BuildingTemplate.lua:20: row 10600 is a building site, and there is no row 10601"),
        ("tables/BiologyTemplate.lua", "12101, 12103", "12101, 12101", "row 111: there is nothing from iDialogStart to iDialogEnd"),
        ("tables/ServerParameter.lua", "'31001,31003'", "'31001,31099'", "row 310: szValue names rows that ClientTextTemplate does not have"),
        ("tables/ServerParameter.lua", "'6,2700", "'6,2600", "row 115: szValue has chances that come to 99 %, not to 100"),
        ("tables/SceneBiologyTemplate.lua", "id = 3002", "id = 3009", "row 401: szPointMonster.3.1.id is 3009, and BiologyTemplate has no such row"),
        ("tables/SceneTemplate.lua", "'music_login'", "'music_logon'", "row 100: szMusic.1 is \"music_logon\", and no bundle"),
        ("tables/ItemTemplate.lua", "icon_2001", "icon_2002", "row 2001: szIconPath is \"icon_2002\", and ItemIcon has no such picture"),
        ("tables/ClientModelTemplate.lua", "build_mine", "build_mime", "row 1812: szModelName is \"build_mime\", and no bundle"),
        // models, effects and scenes
        ("models/build_trade.model", "function=yes", "", "row 10600: its model build_trade has no point fx_BuildingPoint"),
        ("models/build_trade.model", "building cells=3,3 function=yes door=2.8", "prop", "row 10600: its model build_trade lacks the tag and layer BuildUnit"),
        ("models/build_trade.model", "  storey ", "  story ", "models/build_trade.model:5: \"story\" is none of: "),
        ("scenes/m101/m101.scene", "use ground", "use grund", "scenes/m101/m101.scene:2: no bundle has the SceneObject \"grund\""),
        ("builtin/Login.scene", "object UpdatePanel", "object Updates", "no scene has the object \"UpdatePanel\""),
        ("builtin/Login.scene", "tag=MainCamera", "tag=MainCamra", "nobody asks for the tag \"MainCamra\""),
        ("builtin/layers.txt", "layer Npc", "layer Nps", "builtin/layers.txt has no layer \"Npc\""),
        ("trees/ai_BuyWeapon.tree", "QVAITree.QVMoveToTargetPos", "QVAITree.Fly", "trees/ai_BuyWeapon.tree:4: there is no task \"QVAITree.Fly\""),
        ("trees/ai_Dancing.tree", "OnExcuteAIEnd", "OnExecuteAIEnd", "trees/ai_Dancing.tree:8: the client has no \"OnExecuteAIEnd\""),
        ("shared/Effects/spark.material", "texture _Main", "texure _Main", "shared/Effects/spark.material:2: \"texure\" is none of"),
        ("shared/Effects/spark.material", "_MainTex", "_MainTxt", "spark.material:2: the shader \"Effect/Glow\" has no property \"_MainTxt\""),
        ("shared/Effects/spark.painting", "soft-disc", "soft-disk", "spark.painting:1: \"soft-disk\" is none of"),
        ("shared/Effects/spin.controller", "  state", "  stat", "spin.controller:2: a machine has states, no \"stat\""),
        ("data/actions/a2001.data", "skillId=11", "skilId=11", "a2001.data:3: UnitActionData has no setting \"skilId\""),
        ("data/actions/a2002.data", "skillId=14", "skillId=19", "a2002.data:4: SkillNewTemplate has no skill 19"),
        ("data/actions/aSkillEffectMap.data", "soundName=swing", "soundName=swinge", "aSkillEffectMap.data:3: there is no sound \"swinge\""),
        ("data/effects/eCommonSkill.data", "effectName=hit_point", "effectName=hit_dot", "aSkillEffectMap.data:4: no file has the effect \"hit_point\""),
        ("trees/ai_Ramble.tree", "animate bWalk", "animate bWlak", "ai_Ramble.tree:5: no controller has the parameter \"bWlak\""),
        ("scenes/m101/woods.scatter", "grove_maple", "grove_mapel", "scenes/m101/woods.scatter:27: no bundle has the SceneObject \"grove_mapel\""),
        ("scenes/m101/meadow.scatter", "  keep from=-11", "  kep from=-11", "meadow.scatter:3: \"kep\" is none of"),
        ("stories/story_02/story_02.object", "SequencePlayer", "Sequencer", "story_02.object:3: there is no component \"Sequencer\""),
        ("stories/story_02/story_02.sequence", "PlaySpecAnimTrack", "PlayTrack", "story_02.sequence:1: there is no track \"PlayTrack\""),
        ("stories/story_04/story_04.sequence", "childName=master", "childName=mister", "story_04.sequence:7: the story has no object \"StoryGameObjects/mister\""),
        ("stories/story_09/story_09.sequence", "target=crane", "target=crone", "story_09.sequence:7: the story has no object \"crone\""),
        ("sounds/effects/odd.sound", "", "sound beat=1\n  phrase a \"8\"\n  flute play=a", "odd.sound:2: \"8\" is no note"),
        ("data/paths/odd.paths", "", "path scene=m101", "odd.paths:1: expected one line: paths"),
        ("shaders/Effect/Glow.shader", "Effect/Glow", "Effect/Glaw", "shaders/Effect/Glow.shader:1: the shader calls itself"),
        // the interface
        ("interface/Login/Main.ui", "button ", "buton ", "interface/Login/Main.ui:"),
        ("interface/look.txt", "colour ink ", "color ink ", "look.txt:3: expected: colour name"),
        ("interface/Skin/odd.pictures", "", "picture odd 8 8\n  bocks 0 0 8 8", "odd.pictures:2: \"bocks\" is none of"),
        ("interface/MainPanel/Main.ui", "MainPanel/face", "MainPanel/fase", "there is no \"MainPanel/fase\""),
        ("interface/MainPanel/Main.ui", "btnQuit", "btnQuiet", "no part of the interface has \"btnQuit\""),
        // how it is packed
        ("bundles.txt", "shared ", "shard ", "content/shared/Effects/spark.material:1: no line of bundles.txt packs this file"),
        ("bundles.txt", "file UI/BoxTip", "file UI/BoxTop", "there is no bundle \"UI/BoxTop\""),
        ("bundles.txt", "BuildABs/Other/", "BuildABs/Others/", "the client knows no bundles \"BuildABs/Others/…\""),
        ("bundles.txt", "BuildABs/Shader/Shader", "BuildABs/Shader/Shades", "no bundle \"BuildABs/Shader/Shader\" is packed"),
    ];

    /// <summary>Packs into the project's own folder, where only what has changed is made anew.</summary>
    [Fact]
    public void The_content_of_the_game_has_no_mistakes() => Assert.Empty(Find(Repository.Content, Path.Combine(Repository.Root, "build")));

    [Fact]
    public void Each_planted_mistake_is_found()
    {
        var waiting = Planted.ToList();
        var missed = new List<string>();
        while (waiting.Count > 0)
        {
            // one at a time in each file; whatever is wrong with the packing hides other mistakes
            var round = waiting.Where(row => row.File != PackRules.FileName).DistinctBy(row => row.File).ToList();
            if (round.Count == 0)
                round.Add(waiting[0]);
            waiting.RemoveAll(round.Contains);
            var undo = round.Select(row => Plant($"{copy.Content}/{row.File}", row.Old, row.Text)).ToList();
            string found = string.Join('\n', Find(copy.Content, copy.Build));
            undo.ForEach(restore => restore());
            missed.AddRange(round.Where(row => !found.Contains(row.Expected)).Select(row => $"{row.File}: {row.Expected}"));
        }
        Assert.Empty(missed);
    }

    [Fact]
    public void A_file_in_another_encoding_is_found()
    {
        string folder = Directory.CreateTempSubdirectory("garbled-").FullName;
        File.WriteAllText($"{folder}/good.lua", "return '青云'");
        File.WriteAllBytes($"{folder}/old.lua", [.. "-- names\nreturn '"u8, 0xC7, 0xE0, 0xD4, 0xC6, .. "'"u8]); // the same name in GBK
        var found = new List<SourceMistake>();
        new GarbledFiles().Run(new GameContent(folder, ContentCopy.Client, folder), found);
        Directory.Delete(folder, recursive: true);
        Assert.StartsWith($"{folder}/old.lua:2: this is not UTF-8", Assert.Single(found).ToString());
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

    /// <returns>What makes the file as it was.</returns>
    static Action Plant(string path, string old, string text)
    {
        if (old == "")
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
            return () => File.Delete(path);
        }
        string before = File.ReadAllText(path);
        Assert.Contains(old, before);
        File.WriteAllText(path, before.Replace(old, text));
        return () => File.WriteAllText(path, before);
    }
}
