using Engine.Headless;

namespace Tests.Interface;

public class PanelManagerTests : Resources.ResourceTest
{
    readonly List<string> answers = [];

    public PanelManagerTests()
    {
        Pack("UI/Sample", [], ("Sample/Main.ui", "component 1334 750\n  graph ground 0 0 1334 750 follow=size"));
        Pack("UI/Other", [], ("Other/Main.ui", "component 1334 750"));
        Start();
    }

    static PanelManager Panels => AppFacade.Instance.GetManager<PanelManager>("PanelManager")!;

    static UIRoot Root => Stage.Current.Root;

    void Add(string package, bool isAsync) => Panels.AddPackageCharp(package, isError => answers.Add($"{package} {isError}"), isAsync);

    [Fact]
    public void Everybody_who_asks_for_a_package_is_answered_once()
    {
        Add("Sample", isAsync: true);
        Add("Sample", isAsync: true);
        Add("Sample", isAsync: false);
        Assert.Empty(answers);
        App.RunFrames(3);
        Add("Sample", isAsync: false);
        Add("Other", isAsync: false);
        Assert.Equal(["Sample False", "Sample False", "Sample False", "Sample False", "Other False"], answers);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_could_not_be_loaded_is_tried_again()
    {
        Enter("UI/Late");
        Start();
        Add("Late", isAsync: true);
        App.RunFrames(3);
        Add("Late", isAsync: false);
        Assert.Contains("PanelManager.AddPackage--->Failed to load AssetBundle!ui.late.ab   packageName:Late", Assert.Single(Errors));
        Pack("UI/Late", [], ("Late/Main.ui", "component 10 10"));
        Add("Late", isAsync: true);
        App.RunFrames(3);
        Assert.Equal(["Late True", "Late True", "Late False"], answers);
    }

    [Fact]
    public void A_centred_panel_keeps_its_size_and_its_ground_covers_the_screen()
    {
        UIComponent? panel = null;
        Panels.CreatePanel("Sample", "Main", made => panel = made, isCenter: true);
        ((HeadlessWindow)App.Form.Window).Resize(1600, 900);
        Root.SetContentScale(1600, 900);
        App.RunFrames(5);
        var ground = panel!.Child("ground")!;
        Assert.Equal((133, 75, 1334, 750), (panel.X, panel.Y, panel.Width, panel.Height));
        Assert.Equal((-293, -165, 1920, 1080), (MathF.Round(ground.X), ground.Y, MathF.Round(ground.Width), ground.Height));
        ((HeadlessWindow)App.Form.Window).Resize(1700, 900);
        App.RunFrames(1);
        Assert.Equal((183, 75, 1334, 750, 2020), (panel.X, panel.Y, panel.Width, panel.Height, MathF.Round(ground.Width)));
    }

    [Fact]
    public void A_point_above_something_is_found_on_the_screen()
    {
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.Position = new Vector3(0, 2, -10);
        Assert.Equal(new Vector3(667, 375, 0), Panels.WorldToStagePoint(new SceneObject("unit").Transform, 2));
        Assert.True(Panels.WorldToStagePoint(new SceneObject("unit").Transform, 3).Y < 375);
        Assert.Equal(Vector3.Zero, Panels.WorldToStagePoint(null, 2));
    }
}
