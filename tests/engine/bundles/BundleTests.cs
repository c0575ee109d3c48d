namespace Tests.Bundles;

public class BundleTests : EngineTest
{
    readonly BundleFolder folder = new();

    public override void Dispose()
    {
        base.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Assets_are_found_by_name_without_case_and_by_kind()
    {
        var bundle = folder.Open("a.ab", ("Lantern.txt", "a text"), ("lantern.object", "object body"), ("Main.lua.bytes", "print()"));
        Assert.IsType<SceneObject>(bundle.Load("LANTERN"));
        Assert.Equal("a text", bundle.Load<TextAsset>("lantern")!.Text);
        Assert.Same(bundle.Load("main.LUA"), Assets.Find<TextAsset>("Main.lua"));
        Assert.Equal("Main.lua", bundle.Load("main.lua")!.Name);
        Assert.Null(bundle.Load("missing"));
        Assert.Null(bundle.Load<SceneAsset>("lantern"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_open_bundle_does_not_need_its_file_and_two_owners_have_their_own()
    {
        string path = folder.Write("a.ab", ("x.txt", "old"));
        var first = Bundle.Open(path, BundleFolder.Offset)!;
        folder.Write("a.ab", ("x.txt", "new"));
        var second = Bundle.Open("file://" + path, BundleFolder.Offset)!;
        first.Load("x");
        second.Unload(withObjects: true);
        Assert.Equal("old", first.Load<TextAsset>("x")!.Text);
        Assert.Null(second.Load("x"));
    }

    [Fact]
    public void What_is_no_bundle_opens_as_nothing()
    {
        string path = Path.Combine(folder.Path, "broken.ab");
        File.WriteAllText(path, BundleFolder.Identifier + "PK and then nothing that makes sense");
        Assert.Null(Bundle.Open(path, BundleFolder.Offset));
        Assert.Null(Bundle.Open(path, 1000));
        Assert.Null(Bundle.Open(folder.Path + "/missing.ab", BundleFolder.Offset));
        var opening = Bundle.OpenAsync(path, BundleFolder.Offset);
        Assert.True(App.RunUntil(() => opening.IsDone, 5));
        Assert.Null(opening.Result);
        Assert.Contains("broken.ab", opening.Error);
    }

    [Fact]
    public void One_flipped_bit_anywhere_is_enough_to_refuse_it()
    {
        string path = folder.Write("a.ab", ("hall.object", "object body"), ("sign.png", "no picture, but stored as it is"));
        byte[] whole = File.ReadAllBytes(path);
        for (int i = 0; i < whole.Length; i++)
        {
            whole[i] ^= 4;
            File.WriteAllBytes(path, whole);
            whole[i] ^= 4;
            Assert.Null(Bundle.Open(path, BundleFolder.Offset));
        }
        File.WriteAllBytes(path, whole[..(whole.Length / 2)]);
        Assert.Null(Bundle.Open(path, BundleFolder.Offset));
    }

    [Fact]
    public void Loading_later_answers_once_and_never_inside_the_call()
    {
        string path = folder.Write("a.ab", ("hall.object", "object body"));
        int answers = 0;
        var opening = Bundle.OpenAsync(path, BundleFolder.Offset);
        Assert.False(opening.IsDone);
        App.RunFrames(1);
        var loading = ((Bundle)opening.Result!).LoadAsync("hall");
        loading.Completed += _ => answers++;
        var missing = ((Bundle)opening.Result!).LoadAsync("none");
        Assert.Equal(0, answers);
        App.RunFrames(3);
        Assert.Equal(1, answers);
        Assert.IsType<SceneObject>(loading.Result);
        Assert.True(missing.IsDone);
        Assert.Null(missing.Result);
    }

    [Fact]
    public void Unloading_destroys_assets_but_not_copies()
    {
        var bundle = folder.Open("a.ab", ("hall.object", "object body"), ("note.txt", "x"));
        var template = (SceneObject)bundle.Load("hall")!;
        var copy = (SceneObject)Assets.Copy(template);
        var note = bundle.Load("note");
        bundle.Unload(withObjects: false);
        Assert.True(note.IsAlive());

        bundle = folder.Open("a.ab", ("hall.object", "object body"));
        template = (SceneObject)bundle.Load("hall")!;
        bundle.Unload(withObjects: true);
        Assert.False(template.IsAlive());
        Assert.True(copy.IsAlive());
        Assert.Null(Assets.Find<SceneObject>("hall"));
    }

    [Fact]
    public void A_scene_can_be_loaded_while_its_bundle_is_open()
    {
        var bundle = folder.Open("m1.ab", ("M1.scene", """
            object ground position=0,1,0
              object tree
            object light
            """));
        Assert.Equal(["M1"], bundle.SceneNames);
        var load = Scenes.LoadAsync("m1")!;
        load.AllowActivation = false;
        App.RunFrames(10);
        Assert.Equal(0.9f, load.Progress);
        load.AllowActivation = true;
        App.RunFrames(2);
        Assert.True(load.IsDone);
        Assert.Equal("M1", Scenes.Active.Name);
        Assert.NotNull(World.Find("ground/tree"));
        Assert.Equal(2, Scenes.Active.Roots.Count);

        bundle.Unload(withObjects: true);
        Assert.NotNull(World.Find("light"));
        Assert.Null(Scenes.LoadAsync("m1"));
        Assert.Single(Errors);
    }

    [Fact]
    public void The_same_files_give_the_same_bytes()
    {
        byte[] first = File.ReadAllBytes(folder.Write("a.ab", ("b.txt", "1"), ("a.txt", "2")));
        Assert.Equal(first, File.ReadAllBytes(folder.Write("a.ab", ("a.txt", "2"), ("b.txt", "1"))));
    }
}
