using Engine.Headless;

namespace Tests;

public class EraseMaskTests : EngineTest
{
    readonly UIImage picture = new() { Texture = new UITexture(new Texture2D(100, 100)), Size = new Vector2(100) };
    readonly CEraseMask card = new();
    int started, ended;

    public EraseMaskTests()
    {
        Stage.Current.Root.Add(picture);
        (card.startEvent, card.endEvent) = (() => started++, () => ended++);
    }

    Span<Colour32> Pixels => picture.Texture!.Texture.Pixels;

    int Gone => Pixels.ToArray().Count(pixel => pixel.A == 0);

    [Fact]
    public void The_brush_lies_right_of_the_point_and_above_it()
    {
        card.InitInfo(picture, 100, false);
        Touch((0, 50));
        Assert.Equal((225, 1), (Gone, started));
        Assert.Equal((0, 0, 255), (Pixels[50 * 100].A, Pixels[64 * 100 + 14].A, Pixels[65 * 100].A));
        Touch((10, 0));
        Assert.Equal((225, 1, 0), (Gone, started, ended));
    }

    [Fact]
    public void Enough_of_it_ends_the_scratching_and_the_rest_fades()
    {
        card.InitInfo(picture, 12, true);
        Touch((5, 60), (20, 60), (40, 62), (60, 60), (80, 58));
        App.RunFrames(30);
        Assert.Equal((1, 0f), (ended, picture.Alpha));
        int gone = Gone;
        picture.Alpha = 1;
        Touch((50, 20), (60, 20));
        App.RunFrames(30);
        Assert.Equal((gone, 1), (Gone, ended));
        card.Destroy();
    }

    static void Touch(params (float X, float Y)[] way)
    {
        var window = (HeadlessWindow)App.Form.Window;
        float scale = Stage.Current.Root.ContentScale;
        Do(WindowEventKind.PointerMove, way[0]);
        Do(WindowEventKind.PointerDown, way[0]);
        foreach (var point in way)
            Do(WindowEventKind.PointerMove, point);
        Do(WindowEventKind.PointerUp, way[^1]);

        void Do(WindowEventKind kind, (float X, float Y) point)
        {
            window.Add(new WindowEvent(kind, new Vector2(point.X + 0.01f, point.Y) * scale, 1));
            App.RunFrames(1);
        }
    }
}
