namespace Tests;

public class SceneServiceTests : EngineTest
{
    readonly SceneManager manager;

    public SceneServiceTests()
    {
        new SceneObject("GameManager").Add<QVBehaviourMgr>();
        manager = AppFacade.Instance.AddManager<SceneManager>("SceneManager");
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.5f, 1)]
    [InlineData(1, 2)]
    [InlineData(1.2f, 3)]
    public void The_phone_shakes_once_for_each_half_second(float seconds, int pulses)
    {
        int count = 0;
        EngineLog.Received += entry => count += entry.Text.Contains("vibrates") ? 1 : 0;
        manager.VibrateDevice(seconds);
        App.RunFrames(60);
        Assert.Equal(pulses, count);
    }

    [Fact]
    public void Scripts_show_a_view_of_their_own_without_what_stands_above_heads()
    {
        HeadUnitInfoMgr.Instance.Init();
        HeadBuildInfoMgr.Instance.Init();
        var (units, buildings) = (HeadUnitInfoMgr.Instance.mainView!, HeadBuildInfoMgr.Instance.mainView!);
        manager.EnableDebugCamera(Vector3.One, Vector3.Zero, 10, true, true, -1);
        Assert.True(units.Visible && buildings.Visible); // there is no camera to show anything with

        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        var rig = CameraController.Create();
        rig.Init(new CameraData { position = new Vector3(0, 60, 77), defaultZoom = 25, maxZoomAmount = 55 });
        manager.EnableDebugCamera(Vector3.One, Vector3.Zero, 10, true, false, -1);
        Assert.Equal((false, true, Vector3.One, 10f), (units.Visible, buildings.Visible, rig.Position, rig.CurZoomAmount));
        manager.RestoreDebugCamera(isShowHUDUI: true);
        Assert.Equal((true, new Vector3(0, 60, 77), 25f), (units.Visible, rig.Position, rig.CurZoomAmount));
    }
}
