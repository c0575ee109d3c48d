namespace Tests.Resources;

/// <summary>The game's own content, packed as players get it and loaded as the game loads it.</summary>
public class PackedContentTests : EngineTest
{
    const string Missing = "buildabs.model.tree_pine.ab";

    readonly string copy = Directory.CreateTempSubdirectory("packaged-").FullName;

    public PackedContentTests() : base(PackedContent.Folder)
    {
        new SceneObject("GameManager").KeepAcrossScenes();
        ContentTypes.Add(typeof(AppFacade).Assembly);
        AppFacade.Instance.StartUp();
    }

    static ResourceManager Resources => AppFacade.Instance.GetManager<ResourceManager>("ResourceManager")!;

    static IEnumerable<string> Heads => Resources.ABDepReader!.headNameToFullName.Keys;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(copy, recursive: true);
    }

    [Fact]
    public void Every_asset_can_be_loaded()
    {
        Start();
        Assert.True(Heads.Count() > 40);
        var models = LoadModels();
        Assert.DoesNotContain(models, model => model.Value == null);
        Assert.DoesNotContain(models, model => model.Value!.AllBelow<Renderer>(inactive: true).Count == 0);
        foreach (string head in Heads)
        {
            Resources.LoadAssetAsync(head, "", callback: null);
            Assert.True(App.RunUntil(() => Resources.IsABLoadComplete(head), 20), head);
            Resources.QVResMgr.GetABInfo(head)!.assetBundle!.LoadAll();
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_program_brings_its_own_scenes_sounds_and_layers()
    {
        Start();
        Assert.True(Scenes.CanLoad("Launch") && Scenes.CanLoad("Login"));
        Assert.NotNull(Assets.BuiltIn<SoundClip>("Sound/click"));
        Assert.NotNull(Assets.BuiltIn("Model/SimplePanel"));
        Assert.InRange(Layers.Number("Ground"), 1, 31);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_shader_is_there_that_the_game_gives_to_things()
    {
        Start();
        string[] given = ["Simple", "Model/Diffuse", "Overlay/SeeThrough", "Overlay/Colour", "K/OccTransVF", "Effect/ShiHua01", "Terrain 4 Textures"];
        Assert.All(given, name => Assert.NotNull(GameUtil.FindShader(name)));
    }

    /// <summary>On a phone, where packaged files lie inside the application's package.</summary>
    [Fact]
    public void Without_one_bundle_all_others_load_and_one_line_names_it()
    {
        Directory.CreateDirectory(copy + "/AssetBundles");
        foreach (string file in Directory.GetFiles(PackedContent.Folder, "*", SearchOption.AllDirectories))
        {
            if (!file.EndsWith(Missing))
                File.CreateSymbolicLink(copy + file[PackedContent.Folder.Length..], file);
        }
        App.Stop();
        App.Start(new EngineOptions { Form = RunForm.Headless, Packaged = copy, IsPhone = true });
        EngineLog.Received += entry => Errors.Add(entry.Text);
        new SceneObject("GameManager").KeepAcrossScenes();
        AppFacade.Instance.StartUp();
        Start();
        Errors.Clear();
        var models = LoadModels();
        Assert.Equal(["buildabs.model.tree_pine"], models.Where(model => model.Value == null).Select(model => model.Key));
        Assert.Single(Errors, error => error.Contains("not cound find") && error.Contains(Missing));
    }

    static void Start()
    {
        bool isReady = false;
        Resources.StartRoutine(Resources.OnInit(() => isReady = true, true));
        Assert.True(App.RunUntil(() => isReady, 20));
        App.RunFrames(5);
    }

    static Dictionary<string, SceneObject?> LoadModels()
    {
        var models = new Dictionary<string, SceneObject?>();
        var heads = Heads.Where(head => head.StartsWith("buildabs.model.")).ToList();
        foreach (string head in heads)
            Resources.LoadPrefabAsync(head, head.Split('.')[^1], loaded => models.Add(head, loaded as SceneObject));
        Assert.True(App.RunUntil(() => models.Count == heads.Count, 100));
        return models;
    }
}
