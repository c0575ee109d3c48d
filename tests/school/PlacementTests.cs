using Engine.Headless;

namespace Tests.School;

/// <summary>Buildings on a flat piece of the school, seen from above; the pointer speaks in world places.</summary>
public class PlacementTests : EngineTest
{
    readonly List<string> story = [];

    public PlacementTests()
    {
        Layers.Set("Ground", 8);
        Layers.Set("BuildUnit", 9);
        Layers.Set("MapGrid", 10);
        GridManager.Instance.InitGridInfo(new GridDataAgent
        {
            renderTo = new Vector3(300, 0, 340), spacing = new Vector3(2), position = new Vector3(-175, 0.1f, -277),
        });
        var ground = new SceneObject("ground") { Layer = 8 };
        ground.Transform.Position = new Vector3(0, 1.5f, 0);
        ground.Add<BoxShape>().Size = new Vector3(200, 1, 200);

        var eye = new SceneObject("camera") { Tag = "MainCamera" };
        (eye.Transform.Position, eye.Transform.Euler) = (new Vector3(0, 60, 0), new Vector3(90, 0, 0));
        eye.Add<Camera>().Fov = 40;

        MsgEvent.AddListener<string, bool>(Event_Name.SelectBuild, (uid, edit) => story.Add($"select {uid} {edit}"));
        MsgEvent.AddListener<string, bool>(Event_Name.OnTouchEnd, (uid, edit) => story.Add($"end {uid} {edit}"));
        MsgEvent.AddListener<BuildSnapUnit>(Event_Name.OnLongPressBuild, unit => story.Add($"long {unit.UUID}"));
        MsgEvent.AddListener<string, bool>(Event_Name.BuildInterTrigger, (uid, meets) => story.Add($"meets {uid} {meets}"));
    }

    static HeadlessWindow Window => (HeadlessWindow)App.Form.Window;

    static BuildSnapUnit Build(string uid, int cell, int category = 2, BuildState state = BuildState.BuildFinish)
    {
        var root = new SceneObject(uid);
        root.SetActive(false);
        var model = new SceneObject("model", root.Transform) { Tag = "BuildUnit", Layer = 9 };
        (model.Add<BoxShape>().Size, model.Get<BoxShape>()!.Centre) = (new Vector3(6, 4, 6), new Vector3(0, 2, 0));
        new SceneObject("body", model.Transform).Add<MeshView>();
        var unit = root.Add<BuildSnapUnit>();
        root.Transform.Position = GridManager.Instance.GetWorldCenterPosByIndex(cell);
        root.SetActive(true);
        unit.Init(new BuildData
        {
            uid = uid, gridIndex = cell, rowCount = 3, columCount = 3, buildCategory = category, buildTypeId = 30, buildState = state,
        });
        return unit;
    }

    static void Point(WindowEventKind kind, Vector3 place)
    {
        var screen = Camera.Main!.ToScreen(place);
        Window.Add(new WindowEvent(kind, new Vector2(screen.X, Window.Height - screen.Y), 1));
        Run(1);
    }

    static void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            App.RunFrames(1);
            GridManager.Instance.UpdateInfo();
        }
    }

    [Fact]
    public void A_building_stands_on_the_ground_and_a_function_building_a_little_in_it()
    {
        Assert.Equal(2, Build("lamp", 40288).Transform.Position.Y);
        var hall = Build("hall", 40576, category: 1);
        Assert.Equal(1.95f, hall.Transform.Position.Y);
        hall.TouchMove(-10, 9);
        Assert.Equal(40576 - 300, hall.GetGridIndexByCurPos());
        hall.TouchMove(9, -30);
        Assert.Equal(40576 - 301, hall.GetGridIndexByCurPos());
    }

    [Fact]
    public void A_tap_selects_and_a_slide_does_not()
    {
        Build("lamp", 40288);
        var place = new Vector3(0, 2, -8);
        Point(WindowEventKind.PointerDown, place);
        Run(10);
        Point(WindowEventKind.PointerUp, place);
        Assert.Equal(["select lamp False", "end lamp False"], story);
        story.Clear();
        Point(WindowEventKind.PointerDown, place);
        Point(WindowEventKind.PointerMove, place + new Vector3(20, 0, 0));
        Point(WindowEventKind.PointerUp, place + new Vector3(20, 0, 0));
        Assert.Equal(["end  False"], story);
    }

    [Fact]
    public void A_long_press_lifts_a_building_which_turns_red_over_another_and_goes_back_on_cancel()
    {
        var lamp = Build("lamp", 40288);
        Build("forge", 40293);
        var place = new Vector3(0, 2, -8);
        Point(WindowEventKind.PointerDown, place);
        Run(32);
        Assert.Equal(["long lamp"], story);

        // slowly, a few pixels a frame, onto the other building ten units to the right
        for (float x = 0; x <= 8; x += 0.25f)
            Point(WindowEventKind.PointerMove, place + new Vector3(x, 0, 0));
        Run(2);
        Assert.Equal(8, lamp.Transform.Position.X);
        Assert.True(lamp.IsIntersecting);
        Assert.Contains("meets lamp True", story);
        Assert.NotEqual(Colour.White, lamp.MatProp.GetColour("_Color"));

        for (float x = 8; x >= -6; x -= 0.5f)
            Point(WindowEventKind.PointerMove, place + new Vector3(x, 0, 0));
        Run(2);
        Assert.False(lamp.IsIntersecting);
        Assert.Equal(Colour.White, lamp.MatProp.GetColour("_Color"));
        Assert.Equal(40288, lamp.GridIndex);

        // a quick hand lets go far from where the last frame saw it
        Point(WindowEventKind.PointerUp, place + new Vector3(-12, 0, 0));
        Assert.Equal(-12, lamp.Transform.Position.X);

        MsgEvent.Broadcast(Event_Name.CancelBuildUnit, "lamp", BuildState.BuildFinish);
        Assert.Equal(new Vector3(0, 2, -8), lamp.Transform.Position);
    }

    [Fact]
    public void A_confirmed_place_is_kept_and_known_as_changed()
    {
        var lamp = Build("lamp", 40288);
        lamp.UpdatePosition(new Vector3(20.9f, 0, -8));
        lamp.Transform.Child(0).LocalEuler = new Vector3(0, 89.99f, 0);
        MsgEvent.Broadcast(Event_Name.SureBuildUnit, "lamp", BuildState.BuildFinish, false);
        Assert.Equal((40298, 89), (lamp.GridIndex, lamp.RotationAngle));
        Assert.True(lamp.IsPlaceInfoChange(false));
        lamp.RestoreInitPlaceInfo();
        Assert.Equal((40288, new Vector3(0, 2, -8)), (lamp.GridIndex, lamp.Transform.Position));
    }

    [Fact]
    public void Turning_and_cancelling_puts_back_the_old_rotation()
    {
        var lamp = Build("lamp", 40288);
        lamp.InitBuildPosition(lamp.Transform.Position, true);
        lamp.IsDrag = true;
        lamp.Transform.Child(0).LocalEuler = new Vector3(0, 90, 0);
        lamp.SetIntersecting(true);
        lamp.SetIntersecting(false);
        MsgEvent.Broadcast(Event_Name.CancelBuildUnit, "lamp", BuildState.BuildFinish);
        Assert.Equal(0, lamp.Transform.Child(0).LocalEuler.Y);
    }

    [Fact]
    public void A_new_building_on_top_of_another_is_red_at_once()
    {
        Build("forge", 40288);
        var lamp = Build("lamp", 40289, state: BuildState.Prepare);
        lamp.InitBuildPosition(lamp.Transform.Position, true);
        Assert.True(lamp.IsIntersecting);
        Assert.Equal(["meets lamp True"], story);
    }
}
