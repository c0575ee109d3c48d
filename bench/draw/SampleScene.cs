using Engine.UI;

namespace Bench.Draw;

/// <summary>The school on an ordinary morning, to look at and to measure: buildings, disciples at their work, and a panel.</summary>
static class SampleScene
{
    /// <summary>Template, place, turn, and the parameter of the animator that sets it to work.</summary>
    static readonly (string Template, float X, float Z, float Turn, string Work)[] People =
    [
        ("d2001", -4.5f, 12, 150, "bDazuo"), ("d2002", -2.4f, 12.6f, 170, "bDazuo"), ("d2001", -0.2f, 12.6f, 185, "bDazuo"),
        ("n4001", -2.2f, 9.2f, 0, ""), ("d2002", 3.4f, 11.5f, 200, "bTiaoWu"), ("d2001", 6.2f, 7, 90, "iAction"),
        ("e3001", 8.6f, 7, -90, ""), ("d2002", 6.6f, 10.2f, 60, "rShengLi"), ("n4002", -8, 6, 120, "bHeJiu"),
        ("d2001", -9, 18, 200, "bWalk"), ("d2002", 2, 20, 170, "bRun"), ("e3002", 9.4f, 11.6f, -130, "iAction"),
        ("d2001", 1.4f, 4.6f, 0, "bWalk"),
    ];

    static readonly (string Template, float X, float Z, float Turn)[] Buildings =
    [
        ("build_hall_02", 0, -10, 0), ("build_library", -22, -6, 35), ("build_elixir", 21, -7, -35), ("build_forge_01", -25, 16, 90),
        ("build_trade", 26, 14, -90), ("build_shrine", -12, -22, 0), ("build_farm", 17, 27, 0), ("build_lantern", -9, 2.5f, 0),
        ("build_lantern", 9, 2.5f, 0), ("build_lantern", -9, 13.6f, 0), ("build_lantern", 9, 13.6f, 0), ("tree_cherry", -12, 9, 0),
        ("tree_cherry", 13, 3, 70), ("tree_maple", 12.5f, 17, 20), ("tree_pine", -14, 20, 0), ("bamboo", 31, 2, 0),
    ];

    static readonly string[] Names =
        ["周大山", "吴小桃", "郑文", "孙小满", "看门的老钱", "Zhou Dashan", "Wu Xiaotao", "冯冬", "何春梅", "许石头", "马三", "田禾"];

    public static void Open()
    {
        OpenBundles();
        Scenes.Load("m101");
        App.Post(() =>
        {
            Furnish();
            ShowPanel();
        });
    }

    /// <summary>All of the packed content, as the game has it when the school is open.</summary>
    public static void OpenBundles()
    {
        foreach (string file in Directory.GetFiles($"{Folders.Packaged}/AssetBundles", "*.ab").Order(StringComparer.Ordinal))
        {
            if (Bundle.Open(file, GameConst.packetNameDataLen) is { } bundle && Path.GetFileName(file).StartsWith("ui.", StringComparison.Ordinal))
                Packages.Add(bundle);
        }
    }

    static void Furnish()
    {
        foreach (var (template, x, z, turn) in Buildings)
            Place(template, x, z, turn);
        foreach (var (template, x, z, turn, work) in People)
        {
            if (Place(template, x, z, turn)?.Below<Animator>() is not { } animator || work == "")
                continue;
            if (work[0] == 'i')
                animator.Set(work, 21f);
            else
                animator.Set(work, true);
        }
        if (Camera.Main is not { } camera)
            return;
        camera.Transform.Position = new Vector3(11, 21, 47);
        camera.Transform.LookAt(new Vector3(-2.5f, 1, 3));
        if (camera.Object.Below<ProjectedShadow>() == null)
            new SceneObject("Shadow Projector", camera.Transform).Add<ProjectedShadow>();
    }

    static SceneObject? Place(string template, float x, float z, float turn) =>
        Assets.Find<SceneObject>(template)?.Copy(new Vector3(x, 0.1f, z), Angles.ToRotation(new Vector3(0, turn, 0)));

    static void ShowPanel()
    {
        if (Packages.Create("Sample", "Main") is not UIComponent panel)
            return;
        var root = Stage.Current.Root;
        panel.Size = root.Size;
        panel.Follow(root, Relation.Size);
        root.Add(panel);
        var card = (UIComponent)panel.Child("card")!;
        var list = (UIList)card.Child("list")!;
        list.Show(40, (index, row) =>
        {
            ((UIText)((UIComponent)row).Child("title")!).Text = Names[index % Names.Length];
            ((UIText)((UIComponent)row).Child("level")!).Text = $"Lv.{index % 9 + 1}";
        });
        var bar = (UIProgressBar)card.Child("bar")!;
        bar.Value = 64;
        var name = (UITextInput)card.Child("name")!;
        ((UIButton)card.Child("btnWelcome")!).OnClick.Add(() =>
        {
            bar.Value = Math.Min(100, bar.Value + 4);
            ((UIText)card.Child("state")!).Text = name.Text == "" ? "修行 · Training" : $"欢迎，{name.Text}";
        });
    }
}
