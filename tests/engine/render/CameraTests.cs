namespace Tests.Render;

public class CameraTests : EngineTest
{
    [Theory]
    [InlineData(0, 0, 667, 375)] // straight ahead: the middle
    [InlineData(5, 0, 991.8f, 375)] // the world's +x lies to the right when +z is ahead
    [InlineData(0, 5, 667, 699.8f)] // pixels count from the bottom
    public void A_place_is_seen_where_its_pixel_looks(float x, float y, float column, float row)
    {
        var camera = new SceneObject("eye").Add<Camera>();
        camera.Transform.Position = new Vector3(1, 2, 3);
        camera.Transform.Euler = new Vector3(20, 130, 0);
        var place = camera.Transform.ToWorld(new Vector3(x, y, 10));

        var seen = camera.ToScreen(place);
        Assert.True(Vector3.Distance(new Vector3(column, row, 10), seen) < 0.1f, seen.ToString());
        foreach (bool orthographic in new[] { false, true })
        {
            camera.Orthographic = orthographic;
            seen = camera.ToScreen(place);
            Assert.True(Vector3.Distance(place, camera.ToWorld(seen)) < 0.001f);
            var ray = camera.ToRay(new Vector2(seen.X, seen.Y));
            Assert.True(Vector3.Distance(place, ray.At(Vector3.Distance(ray.From, place))) < 0.001f);
        }
    }

    [Fact]
    public void The_first_active_tagged_camera_is_the_main_one()
    {
        Assert.Null(Camera.Main);
        var other = new SceneObject("other").Add<Camera>();
        var main = new SceneObject("main") { Tag = Camera.MainTag }.Add<Camera>();
        var second = new SceneObject("second") { Tag = Camera.MainTag }.Add<Camera>();
        Assert.Equal(main, Camera.Main);
        main.Object.SetActive(false);
        Assert.Equal(second, Camera.Main);
        second.Object.DestroyNow();
        Assert.Null(Camera.Main);
        Assert.True(other.IsAlive());
    }
}
