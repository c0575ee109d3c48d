namespace Tests.Resources;

public class UnloadingTests : ResourceTest
{
    QVResourceMgr Manager => Resources.QVResMgr;

    void PackMany(int count)
    {
        for (int i = 0; i < count; i++)
            Pack($"model/{i}", i % 2 == 1 ? [$"model/{i - 1}"] : [], ($"{i}.object", $"object m{i}"), ("note.txt", "x"));
        Start();
    }

    int CountLoaded(int count) => Enumerable.Range(0, count).Count(i => Resources.IsABLoadComplete($"model/{i}"));

    [Fact]
    public void A_bundle_lives_ten_seconds_and_as_long_as_anybody_uses_it()
    {
        PackMany(2);
        var thing = Await(done => Resources.LoadPrefabAsync("model/1", "1", done))!;
        App.RunFrames(30 * 11);
        Resources.UnloadUnusedBundle();
        Assert.Equal(2, CountLoaded(2));

        thing.DestroyNow();
        Resources.DisableAutoUnload(true);
        Resources.UnloadUnusedBundle();
        Assert.Equal(2, CountLoaded(2));
        Resources.DisableAutoUnload(false);
        Resources.UnloadUnusedBundle();
        Assert.Equal(0, CountLoaded(2));

        Await(done => Resources.LoadAssetAsync("model/0", "", done));
        App.RunFrames(30 * 9);
        Resources.UnloadUnusedBundle();
        Assert.Equal(1, CountLoaded(2));
        App.RunFrames(30);
        Resources.UnloadUnusedBundle();
        Assert.Equal(0, CountLoaded(2));
    }

    [Fact]
    public void Nothing_stays_of_a_thousand_objects_from_fifty_bundles()
    {
        PackMany(50);
        var things = new List<SceneObject>();
        for (int i = 0; i < 1000; i++)
        {
            int number = i % 50;
            Resources.LoadPrefabAsync($"model/{number}", $"{number}", thing => things.Add((SceneObject)thing!));
            if (i % 20 == 0)
                App.RunFrames(1);
        }
        Assert.True(App.RunUntil(() => things.Count == 1000, 100));
        Resources.StartCheckUnusedBundle();
        things.ForEach(thing => thing.DestroyLater());
        App.RunFrames(30 * 11);
        Assert.InRange(CountLoaded(50), 20, 50);
        App.RunFrames(30 * 49);
        Assert.Equal(0, CountLoaded(50));
        Assert.DoesNotContain(World.Objects(), thing => thing.Name.StartsWith('m'));
    }

    [Fact]
    public void A_check_takes_ten_at_most_and_a_load_stops_it()
    {
        PackMany(24);
        for (int i = 0; i < 24; i++)
            Resources.LoadAssetAsync($"model/{i}", "", callback: null);
        App.RunFrames(30 * 12);
        Resources.LoadAssetAsync("model/0", "", callback: null);
        Manager.UnloadUnusedBundle(true, true);
        Assert.Equal(24, CountLoaded(24));
        App.RunFrames(5);
        foreach (int left in new[] { 14, 4, 1 })
        {
            Manager.CheckUnusedBundle();
            Assert.Equal(left, CountLoaded(24));
        }
    }

    [Fact]
    public void A_shared_asset_keeps_its_bundle_until_nobody_holds_it()
    {
        PackMany(1);
        var held = LoadNote();
        App.RunFrames(30 * 12);
        Collect();
        Resources.UnloadUnusedBundle();
        Assert.Equal("x", held.Text);
        Assert.Equal(1, CountLoaded(1));
        held = null;
        Collect();
        Resources.UnloadUnusedBundle();
        Assert.Equal(0, CountLoaded(1));

        TextAsset LoadNote() => (TextAsset)Await(done => Resources.LoadAssetAsync("model/0", "note", done))!;
    }

    [Fact]
    public void Whoever_waits_for_a_bundle_that_is_unloaded_gets_it_anew()
    {
        PackMany(1);
        Await(done => Resources.LoadAssetAsync("model/0", "", done));
        EngineObject? thing = null;
        Resources.LoadPrefabAsync("model/0", "0", loaded => thing = loaded);
        Resources.UnloadUnuseAssetBundle("model/0");
        Assert.Equal(0, CountLoaded(1));
        App.RunFrames(5);
        Assert.True(thing.IsAlive());
        Assert.Equal(1, CountLoaded(1));
    }

    [Fact]
    public void A_change_of_scenes_gives_up_what_has_not_begun_and_takes_scene_bundles()
    {
        PackMany(1);
        Pack("Scenes/a", [], ("a.scene", "object a"));
        Pack("BuildABs/Shader/Shader", [], ("S.shader", "shader S"));
        Start(isLoadShader: true);
        Await(done => Resources.LoadSceneAsync("Scenes/a", "a", false, done));
        App.RunFrames(30 * 12);
        int answers = 0;
        Resources.LoadPrefabAsync("model/0", "0", thing => answers += thing == null ? 1 : 100);
        Resources.UnloadAllUnuseAssetBundle();
        Assert.Equal((1, false, false), (answers, Manager.IsCurrentLoading, Resources.IsABLoadComplete("Scenes/a")));
        Assert.True(Resources.IsABLoadComplete("BuildABs/Shader/Shader"));
        App.RunFrames(5);
        Assert.Equal(1, answers);
        Assert.NotNull(Await(done => Resources.LoadPrefabAsync("model/0", "0", done)));
    }

    [Fact]
    public void A_change_of_scenes_leaves_a_load_what_it_needs()
    {
        PackMany(2);
        Await(done => Resources.LoadAssetAsync("model/0", "", done));
        App.RunFrames(30 * 12);
        Resources.LoadAssetAsync("model/1", "", callback: null);
        App.RunFrames(1);
        Resources.UnloadAllUnuseAssetBundle();
        App.RunFrames(5);
        Assert.Equal(2, CountLoaded(2));
    }

    [Fact]
    public void A_change_of_scenes_gives_up_nothing_that_has_begun()
    {
        PackMany(1);
        EngineObject? first = null;
        Resources.LoadPrefabAsync("model/0", "0", thing => first = thing);
        App.RunFrames(1);
        Resources.LoadPrefabAsync("model/0", "0", callback: null); // waits for the same bundle
        Resources.UnloadAllUnuseAssetBundle();
        App.RunFrames(5);
        Assert.True(first.IsAlive());
    }

    [Fact]
    public void A_lost_manager_is_made_anew()
    {
        PackMany(1);
        int answers = 0;
        Resources.LoadPrefabAsync("model/0", "0", _ => answers++);
        World.Find("QVResourceMgr")!.DestroyNow();
        Assert.Equal(1, answers);
        Assert.Null(Resources.ABDepReader);
        Start();
        Assert.NotNull(Await(done => Resources.LoadPrefabAsync("model/0", "0", done)));
    }

    static void Collect()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
    }
}
