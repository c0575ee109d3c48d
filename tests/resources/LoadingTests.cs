namespace Tests.Resources;

public class LoadingTests : ResourceTest
{
    const string Hall = "BuildABs/Model/hall", Lamp = "BuildABs/Model/lamp", Notes = "BuildABs/Other/notes";

    void StartWithSamples()
    {
        Pack(Lamp, [], ("lamp.object", "object lamp"));
        Pack(Hall, [Lamp], ("hall.object", "object hall\n  use lamp"));
        Pack(Notes, [], ("a.txt", "first"), ("b.txt", "second"), ("c.object", "object c"));
        Start();
    }

    [Fact]
    public void A_template_arrives_with_what_it_needs_and_each_requester_gets_a_copy()
    {
        StartWithSamples();
        var first = (SceneObject)Await(done => Resources.LoadPrefabAsync(Hall, "Hall", done))!;
        Assert.NotNull(first.Transform.Find("lamp"));
        Assert.True(Resources.IsABLoadComplete(Lamp));
        Assert.True(File.Exists($"{Cache}/{FileOf(Hall)}"));

        EngineObject? second = null;
        Resources.LoadPrefab(Hall, "hall", loaded => second = loaded);
        Assert.NotNull(second);
        Assert.NotSame(first, second);
        bool isAnswered = false;
        Resources.LoadPrefabAsync(Hall, "hall", _ => isAnswered = true);
        Assert.False(isAnswered);
        App.RunFrames(1);
        Assert.True(isAnswered);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Requests_of_one_frame_for_one_bundle_get_their_own_assets()
    {
        StartWithSamples();
        var texts = new List<string?>();
        foreach (string name in new[] { "a", "b", "missing", "" })
            Resources.LoadAssetAsync(Notes, name, loaded => texts.Add((loaded as TextAsset)?.Text));
        Resources.LoadAsset(Notes, "b", loaded => texts.Add((loaded as TextAsset)?.Text));
        App.RunFrames(10);
        Assert.Equal([null, null, "first", "second", "second"], texts.Order());
    }

    [Fact]
    public void Every_load_ends_whatever_is_missing()
    {
        Pack(Lamp, [], ("lamp.object", "object lamp"));
        Pack(Hall, [Lamp, "gone", "never listed"], ("hall.object", "object hall"));
        Enter("gone");
        Pack("broken", [], ("x.txt", "x"));
        File.WriteAllText($"{Folder}/broken.ab", "this is no bundle, but long enough");
        Pack(Notes, [], ("a.txt", "text"));
        Start();
        Assert.Null(Await(done => Resources.LoadAsset("unknown", "x", done)));
        Assert.Null(Await(done => Resources.LoadAssetAsync("unknown", "x", done)));
        Assert.Null(Await(done => Resources.LoadAssetAsync("gone", "x", done)));
        Assert.Null(Await(done => Resources.LoadAsset("gone", "x", done)));
        Assert.Null(Await(done => Resources.LoadAssetAsync("broken", "x", done)));
        Assert.False(File.Exists(Cache + "/broken.ab"));
        Assert.Null(Await(done => Resources.LoadAsset(Notes, "missing", done)));
        Assert.Null(Await(done => Resources.LoadPrefab(Notes, "a", done)));
        Assert.Null(Await(done => Resources.LoadAudioAsync(Notes, "a", done)));
        Assert.IsType<SceneObject>(Await(done => Resources.LoadPrefabAsync(Hall, "hall", done)));
        Assert.False(Resources.QVResMgr.IsCurrentLoading);
        Assert.Contains(Errors, error => error.EndsWith("要加载的资产不是一个Prefab:a"));
        Assert.Contains(Errors, error => error.Contains("The ab source file not cound find") && error.EndsWith("gone.ab"));
    }

    [Fact]
    public void A_failing_receiver_does_not_hold_up_the_others()
    {
        StartWithSamples();
        int answers = 0;
        Resources.LoadAssetAsync(Notes, "a", _ => throw new InvalidOperationException("on purpose"));
        Resources.LoadAssetAsync(Notes, "a", _ => answers++);
        App.RunFrames(10);
        Assert.Equal(1, answers);
        Assert.False(Resources.QVResMgr.IsCurrentLoading);
    }

    [Fact]
    public void An_empty_cached_file_is_replaced_by_the_packaged_one()
    {
        StartWithSamples();
        File.WriteAllText($"{Cache}/{FileOf(Notes)}", "");
        Assert.NotNull(Await(done => Resources.LoadAsset(Notes, "a", done)));
        Assert.True(new FileInfo($"{Cache}/{FileOf(Notes)}").Length > 0);
    }

    [Fact]
    public void A_damaged_copy_is_made_anew_from_the_packaged_file()
    {
        StartWithSamples();
        File.WriteAllText($"{Cache}/{FileOf(Notes)}", "damaged, and long enough");
        Assert.NotNull(Await(done => Resources.LoadAssetAsync(Notes, "a", done)));
        Assert.Equal(File.ReadAllBytes($"{Folder}/{FileOf(Notes)}"), File.ReadAllBytes($"{Cache}/{FileOf(Notes)}"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Without_room_for_copies_the_packaged_files_serve()
    {
        StartWithSamples();
        Directory.CreateDirectory($"{Cache}/{FileOf(Notes)}"); // nothing can be written there
        Assert.NotNull(Await(done => Resources.LoadAssetAsync(Notes, "a", done)));
    }

    [Fact]
    public void An_encrypted_list_has_one_line()
    {
        Pack(Notes, [], ("a.txt", "text"));
        Start();
        string plain = File.ReadAllText(Folder + "/allDepends.txt");
        File.WriteAllText(Folder + "/allDepends.txt", EncryptHelper.DesEncrypt(plain, BundleFolder.Identifier) + "\n");
        World.Find("QVResourceMgr")!.DestroyNow();
        bool isReady = false;
        Resources.StartRoutine(Resources.OnInit(() => isReady = true, false));
        Assert.True(App.RunUntil(() => isReady, 10));
        Assert.NotNull(Await(done => Resources.LoadAssetAsync(Notes, "a", done)));
    }

    [Fact]
    public void Scripts_functions_are_called_once_with_the_right_type_or_released()
    {
        StartWithSamples();
        using var host = new LuaHost();
        host.Run("got = {}; function take(name) return function(asset) got[#got + 1] = name .. (asset and ' yes' or ' nil') end end");
        LuaFunction Take(string name) => (LuaFunction)host.Call("take", name)![0]!;
        var unknown = Take("unknown");
        Resources.LoadPrefabAsync(Hall, "hall", Take("prefab"));
        Resources.LoadTextureAsync(Notes, "a", Take("texture"));
        Resources.LoadAssetAsync(Notes, "missing", Take("missing"));
        Resources.LoadPrefabAsync("unknown", "x", unknown);
        App.RunFrames(10);
        Resources.LoadTexture(Notes, "a", Take("texture now"));
        Assert.Equal(["missing nil, prefab yes, texture nil, texture now nil"], host.Run("table.sort(got) return table.concat(got, ', ')"));
        Assert.False(unknown.IsValid);
    }

    [Fact]
    public void A_scene_goes_in_when_its_bundle_is_there()
    {
        Pack("Scenes/m101", [], ("m101.scene", "object ground"));
        Start();
        var events = new List<string>();
        MsgEvent.AddListener<bool, string>(Event_Name.OnInitActiveScene, (_, name) => events.Add(name));
        Assert.Null(Await(done => Resources.LoadSceneAsync("Scenes/m101", "M101", false, done)));
        Assert.NotNull(World.Find("ground"));
        Assert.Equal("m101", Scenes.Active.Name);
        Assert.Equal(["m101"], events);
        Assert.Null(Await(done => Resources.LoadSceneAsync("Scenes/m101", "M101", true, done)));
        Assert.Equal(2, Scenes.Open.Count);
        Assert.Null(Await(done => Resources.LoadSceneAsync("Scenes/none", "none", false, done)));
        Assert.Equal(["m101"], events);
    }

    [Fact]
    public void Shaders_are_found_by_name_once_their_bundle_is_loaded()
    {
        Pack("BuildABs/Shader/Shader", [], ("Model/Diffuse.shader", "shader Model/Diffuse"));
        Assert.Null(Resources.LoadShader("Model/Diffuse"));
        Start(isLoadShader: true);
        App.RunFrames(5);
        Assert.Equal("Model/Diffuse", GameUtil.FindShader("Model/Diffuse")!.Name);
        Assert.Null(Resources.LoadShader("Model/None"));
        Start(isLoadShader: true);
        Assert.NotNull(Resources.LoadShader("Model/Diffuse"));
    }
}
