using System.Text;

namespace Tests.Resources;

/// <summary>The managers of the client over packaged bundles that the test writes.</summary>
public abstract class ResourceTest : EngineTest
{
    readonly List<string> list = ["ABMFT"];
    readonly string packaged;

    protected ResourceTest() : this(Directory.CreateTempSubdirectory("packaged-").FullName) { }

    ResourceTest(string packaged) : base(packaged)
    {
        this.packaged = packaged;
        ContentTypes.Add(typeof(AppFacade).Assembly);
        new SceneObject("GameManager").KeepAcrossScenes();
        AppFacade.Instance.StartUp();
    }

    protected ResourceManager Resources => AppFacade.Instance.GetManager<ResourceManager>("ResourceManager")!;

    protected string Folder => packaged + "/AssetBundles";

    protected static string Cache => ABPathResolver.Instance.ABCacheDir;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(packaged, recursive: true);
    }

    /// <summary>Packs a bundle and enters it in the list.</summary>
    protected void Pack(string head, string[] needs, params (string Name, string Text)[] files) =>
        Pack(head, needs, [.. files.Select(file => (file.Name, Encoding.UTF8.GetBytes(file.Text)))]);

    protected void Pack(string head, string[] needs, params (string Name, byte[] Bytes)[] files)
    {
        byte[] bytes = BundleFormat.Write(BundleFolder.Identifier, files.Select(file => KeyValuePair.Create(file.Name, file.Bytes)));
        Files.Replace($"{Folder}/{FileOf(head)}", bytes);
        Enter(head, needs);
    }

    /// <summary>A record of the list, whether or not there is such a bundle.</summary>
    protected void Enter(string head, params string[] needs) => list.AddRange(
        [FileOf(head), "hash", "file hash", ABManifestReader.RemapABHeadName(head), "1", needs.Length.ToString(), .. needs.Select(FileOf), ""]);

    /// <summary>Writes the list and lets the client read it.</summary>
    protected void Start(bool isLoadShader = false)
    {
        Files.Replace($"{Folder}/allDepends.txt", string.Join('\n', list));
        File.Delete($"{Cache}/allDepends.txt");
        bool isReady = false;
        Resources.StartRoutine(Resources.OnInit(() => isReady = true, isLoadShader));
        Assert.True(App.RunUntil(() => isReady, 20));
    }

    protected static string FileOf(string head) => ABManifestReader.RemapABHeadName(head) + ".ab";

    /// <summary>What a load delivers; fails unless it answers exactly once.</summary>
    protected static EngineObject? Await(Action<Action<EngineObject?>> load)
    {
        var answers = new List<EngineObject?>();
        load(answers.Add);
        App.RunUntil(() => answers.Count > 0, 30);
        App.RunFrames(5);
        return Assert.Single(answers);
    }
}
