using Engine.Headless;

namespace Tests;

/// <summary>The rig as a player moves it, with a mouse, in a scene like the school.</summary>
public class CameraRigTests : EngineTest
{
    /// <summary>Stands in for the school, which lets the rig read its input once a frame.</summary>
    sealed class School : Component
    {
        protected override void OnFrame()
        {
            var rig = CameraController.Instance!;
            rig.isTouchOnUI = Stage.Current.IsTouchOnUI;
            if (rig.IgnoreTouchOnUI)
                rig.UpdateInfo();
        }
    }

    static readonly CameraData SchoolData = new()
    {
        upEdgeLimit = 40, downEdgeLimit = 205, leftEdgeLimit = 45, rightEdgeLimit = 65, sensitivity = 0.12f, smoothSpeed = 8,
        zoomSensitivity = 2, zoomSpeed = 5, minZoomAmount = 5, defaultZoom = 25, maxZoomAmount = 55, defaultFov = 34,
        position = new Vector3(0, 60, 77), rotation = new Vector3(38, 180, 0), AOV = E_SceneCameraAOV.Incline_45,
    };

    readonly CameraController rig;
    int flightsEnded;

    public CameraRigTests()
    {
        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        rig = CameraController.Create();
        rig.Init(SchoolData);
        new SceneObject("school").Add<School>();
        MsgEvent.AddListener(Event_Name.OnProperlCameraEnd, () => flightsEnded++);
        App.RunFrames(1);
    }

    [Fact]
    public void The_camera_hangs_in_the_rig_as_the_scene_wants()
    {
        var camera = Camera.Main!.Transform;
        Assert.Same(rig, CameraController.Create());
        Assert.Equal((SchoolData.position, 34f, 25f), (rig.Position, Camera.Main.Fov, rig.CurZoomAmount));
        // 25 units nearer to the ground along the line of sight
        Assert.Equal(25, Vector3.Distance(camera.Position, rig.Position), 3);
        Assert.Equal(new Vector3(38, 180, 0), camera.Euler);
    }

    [Fact]
    public void A_drag_takes_the_ground_along_and_stops_at_the_edges()
    {
        foreach (int zoom in new[] { 0, 100 })
        {
            Wheel(zoom);
            App.RunFrames(90);
            var ray = Camera.Main!.ToRay(new Vector2(600, 350));
            var grabbed = ray.At(-ray.From.Y / ray.Along.Y);
            Drag(new Vector2(600, 400), new Vector2(500, 300));
            App.RunFrames(90);
            // less the first pixels, which only tell that it is a drag
            var seen = Camera.Main.ToScreen(grabbed);
            Assert.True(Vector2.Distance(new Vector2(seen.X, seen.Y), new Vector2(500, 450)) < 20, $"{seen} at zoom {zoom}");
            Assert.Equal(60f, rig.Position.Y);
            Assert.Equal(rig.idealPos, rig.Position);
        }

        // the hand lets go in the frame in which it moves
        var before = rig.idealPos;
        Drag(new Vector2(600, 400), new Vector2(700, 400), steps: 0);
        Assert.NotEqual(before, rig.idealPos);

        for (int i = 0; i < 4; i++)
            Drag(new Vector2(1200, 700), new Vector2(100, 100));
        App.RunFrames(90);
        Assert.Equal((-65f, 205f), (rig.Position.X, rig.Position.Z));
    }

    [Fact]
    public void The_wheel_zooms_within_its_limits_and_slows_the_drag_far_out()
    {
        Wheel(1);
        App.RunFrames(60);
        Assert.Equal(30, rig.CurZoomAmount);
        Wheel(100);
        App.RunFrames(90);
        Assert.Equal((55f, false), (rig.CurZoomAmount, rig.IsInZoom));
        Assert.Equal(0.02f, rig.cameraData.sensitivity, 3);
    }

    [Fact]
    public void A_drag_that_begins_over_the_interface_moves_nothing()
    {
        Stage.Current.Root.Add(new UIComponent { Size = new Vector2(1334, 375), Opaque = true });
        Drag(new Vector2(600, 100), new Vector2(300, 100));
        App.RunFrames(30);
        Assert.Equal(SchoolData.position, rig.Position);

        // it keeps no wheel from zooming beside the interface
        Tell(WindowEventKind.PointerMove, new Vector2(600, 400));
        App.RunFrames(1);
        Wheel(1);
        App.RunFrames(60);
        Assert.Equal((SchoolData.position, 30f), (rig.Position, rig.CurZoomAmount));

        Drag(new Vector2(600, 600), new Vector2(300, 600));
        App.RunFrames(30);
        Assert.NotEqual(SchoolData.position, rig.Position);
    }

    [Fact]
    public void It_follows_a_unit_until_a_drag_unless_it_is_forced()
    {
        var unit = new SceneObject("unit").Transform;
        unit.Position = new Vector3(10, -1.27f, 20);
        rig.SetFollowTarget(unit, new Vector3(0, 30, 77), false, ConsiderAxis.Y);
        App.RunFrames(300);
        Assert.True(Vector3.Distance(new Vector3(10, 60, 97), rig.Position) < 0.01f);
        Drag(new Vector2(600, 400), new Vector2(590, 400));
        Assert.False(rig.IsFollowTarget());

        rig.SetFollowTarget(unit, Vector3.Zero, true, ConsiderAxis.Y);
        Drag(new Vector2(600, 400), new Vector2(590, 400));
        Assert.Equal((true, new Vector3(0, 30, 77)), (rig.IsFollowTarget(), rig.followOffset));
        unit.Object.DestroyNow();
        App.RunFrames(1);
        Assert.False(rig.bFllowUpTarget);
    }

    [Fact]
    public void A_flight_to_a_view_and_back_leaves_the_camera_as_it_was()
    {
        rig.EnableDebugCamera(new Vector3(20, 30, 50), new Vector3(10, 200, 0), 15, 4);
        Assert.True(App.RunUntil(() => flightsEnded == 1, 300));
        Assert.True(Vector3.Distance(new Vector3(20, 30, 50), rig.Position) <= 0.1f && rig.bDebugParam);
        Drag(new Vector2(600, 400), new Vector2(300, 400));
        Assert.True(Vector3.Distance(new Vector3(20, 30, 50), rig.Position) <= 0.1f);

        rig.DisableDebugCamera(4);
        Assert.True(App.RunUntil(() => flightsEnded == 2, 300));
        App.RunFrames(60);
        Assert.Equal((Vector3.Zero, SchoolData.rotation), (rig.moveTransform.LocalEuler, rig.rotationTransform.LocalEuler));
        Assert.True(Vector3.Distance(SchoolData.position, rig.Position) < 0.2f);
        Assert.False(rig.bDebugParam);
    }

    [Fact]
    public void A_jump_or_another_scene_ends_a_flight_and_its_view()
    {
        rig.EnableDebugCamera(new Vector3(20, 30, 50), new Vector3(10, 200, 0), 15, 4);
        App.RunFrames(3);
        rig.EnableDebugCamera(new Vector3(5, 6, 7), new Vector3(10, 200, 0), 15, -1);
        App.RunFrames(30);
        Assert.Equal((new Vector3(5, 6, 7), Vector3.Zero), (rig.Position, rig.moveTransform.LocalEuler));

        // a jump on the way back ends the view too, and the player moves the camera again
        rig.DisableDebugCamera(4);
        App.RunFrames(3);
        rig.SetCameraPos(new Vector3(10, 0, 90), isTween: false);
        App.RunFrames(30);
        Assert.Equal((new Vector3(10, 60, 90), SchoolData.rotation, false), (rig.Position, rig.rotationTransform.LocalEuler, rig.bDebugParam));

        rig.EnableDebugCamera(new Vector3(20, 30, 50), new Vector3(10, 200, 0), 15, 4);
        App.RunFrames(3);
        rig.Init(SchoolData);
        App.RunFrames(30);
        rig.DisableDebugCamera(-1);
        Assert.Equal((SchoolData.position, false), (rig.Position, rig.bDebugParam));
    }

    [Fact]
    public void Somebody_is_followed_though_the_camera_was_on_its_way_back()
    {
        rig.EnableDebugCamera(new Vector3(20, 30, 50), new Vector3(10, 200, 0), 15, 4);
        App.RunFrames(90);
        rig.DisableDebugCamera(4);
        App.RunFrames(10);
        var unit = new SceneObject("unit").Transform;
        unit.Position = new Vector3(10, -1.27f, 20);
        rig.SetFollowTarget(unit, new Vector3(0, 30, 77), false, ConsiderAxis.Y);
        App.RunFrames(300);
        Assert.True(Vector3.Distance(new Vector3(10, 60, 97), rig.Position) < 0.01f, $"the camera stands at {rig.Position}");
        Assert.False(rig.bDebugParam);
    }

    [Fact]
    public void Other_limits_for_a_while_never_lose_those_of_the_scene()
    {
        var other = new CameraData { position = new Vector3(1, 2, 3), defaultFov = 50, smoothSpeed = 8, maxZoomAmount = 80 };
        rig.EnableOtherCameraData(other);
        rig.EnableOtherCameraData(other);
        Assert.Equal((new Vector3(1, 2, 3), 25f), (rig.Position, rig.CurZoomAmount));
        rig.DisableOtherCameraData();
        Assert.Equal((SchoolData.position, 55f, 0.12f), (rig.Position, rig.cameraData.maxZoomAmount, rig.cameraData.sensitivity));
        rig.DisableOtherCameraData();
        Assert.Equal(55, rig.cameraData.maxZoomAmount);

        // nor do they when a scripted view is shown meanwhile, whichever of the two ends first
        rig.EnableDebugCamera(new Vector3(5, 6, 7), new Vector3(10, 200, 0), 15, -1);
        rig.EnableOtherCameraData(other);
        rig.DisableDebugCamera(-1);
        Assert.Equal((SchoolData.position, SchoolData.rotation, 25f), (rig.Position, rig.rotationTransform.LocalEuler, rig.CurZoomAmount));
        Assert.Equal((55f, 5f, 34f), (rig.cameraData.maxZoomAmount, rig.cameraData.minZoomAmount, rig.CameraFov));
    }

    [Fact]
    public void A_glide_ends_on_the_spot()
    {
        rig.SetCameraPos(new Vector3(30, 5, 100), isTween: true);
        Assert.True(App.RunUntil(() => !rig.bIsTweenPos, 120));
        Assert.Equal(new Vector3(30, 60, 100), rig.Position);
        rig.cameraData.upEdgeLimit = rig.cameraData.downEdgeLimit = rig.cameraData.leftEdgeLimit = rig.cameraData.rightEdgeLimit = 0;
        Drag(new Vector2(600, 400), new Vector2(300, 400));
        Assert.Equal(new Vector3(30, 60, 100), rig.Position);
    }

    static void Drag(Vector2 from, Vector2 to, int steps = 10)
    {
        Tell(WindowEventKind.PointerDown, from);
        for (int i = 1; i <= steps; i++)
        {
            App.RunFrames(1);
            Tell(WindowEventKind.PointerMove, Vector2.Lerp(from, to, i / (float)steps));
        }
        App.RunFrames(1);
        Tell(WindowEventKind.PointerUp, to);
        App.RunFrames(2);
    }

    static void Wheel(float notches)
    {
        Tell(WindowEventKind.Wheel, new Vector2(600, 400), notches);
        App.RunFrames(1);
    }

    static void Tell(WindowEventKind kind, Vector2 place, float number = 1) =>
        ((HeadlessWindow)App.Form.Window).Add(new WindowEvent(kind, place, number));
}
