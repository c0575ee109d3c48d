namespace Tests.Render;

public class EffectTests : EngineTest
{
    public class Striker : Component
    {
        public static readonly List<string> Heard = [];

        [ByName]
        void OnParticleHit(SceneObject struck) => Heard.Add(struck.Name);
    }

    [Fact]
    public void Particles_come_at_their_rate_and_end_with_the_run()
    {
        var view = new SceneObject("sparks").Add<ParticleView>();
        (view.Rate, view.Duration, view.Loops, view.Life, view.Burst) = (30, 1, false, new Vector2(0.5f), 5);
        App.RunFrames(10);
        Assert.InRange(view.Count, 14, 16);
        App.RunFrames(60);
        Assert.Equal((0, false), (view.Count, view.IsPlaying));

        // a pause of the object starts them anew
        view.Object.SetActive(false);
        view.Object.SetActive(true);
        App.RunFrames(2);
        Assert.True(view.IsPlaying && view.Count > 0);

        view.Clear();
        view.Advance(0.4f);
        Assert.InRange(view.Count, 16, 18);
    }

    [Fact]
    public void Particles_tell_what_they_strike()
    {
        Striker.Heard.Clear();
        var wall = new SceneObject("wall");
        wall.Transform.Position = new Vector3(0, 3, 0);
        wall.Add<BoxShape>().Size = new Vector3(10, 1, 10);
        var effect = new SceneObject("effect");
        effect.Add<Striker>();
        var view = new SceneObject("sparks", effect.Transform).Add<ParticleView>();
        (view.Speed, view.Spread, view.Rate, view.Burst, view.HitMask) = (new Vector2(6), 0, 0, 3, -1);
        App.RunFrames(20);
        Assert.Equal(["wall", "wall", "wall"], Striker.Heard);
        Assert.Equal(0, view.Count);
    }

    [Fact]
    public void A_highlight_fades_in_and_flashes()
    {
        var highlight = new SceneObject("hall").Add<Highlight>();
        highlight.FadeInTime = 1;
        App.RunFrames(15);
        Assert.InRange(highlight.Seen.A, 0.2f, 0.9f);
        App.RunFrames(30);
        Assert.Equal(1, highlight.Seen.A);

        (highlight.IsConstant, highlight.IsFlashing, highlight.FlashDuration) = (false, true, 1);
        App.RunFrames(15);
        Assert.InRange(highlight.Seen.A, 0, 0.1f);
        App.RunFrames(15);
        Assert.InRange(highlight.Seen.A, 0.9f, 1);
    }

    [Fact]
    public void Points_lie_on_the_surface()
    {
        var view = new SceneObject("sheet").Add<MeshView>();
        view.Transform.Position = new Vector3(0, 5, 0);
        Engine.Vertex Corner(float x, float z) => new(new Vector3(x, 0, z), Vector3.UnitY, default, Colour32.White);
        view.Mesh = new Mesh("sheet", [Corner(0, 0), Corner(0, 2), Corner(2, 2), Corner(2, 0)], [0, 1, 2, 0, 2, 3]);
        var white = new Texture2D(1, 1);
        white.SetPixel(0, 0, Colour.White); // as clear as white: all of it is cloth, which the material colours
        view.Originals = [new Material(Shader.Usual) { MainTexture = white }];
        view.Originals[0].Set("_Cloth", new Colour(1, 0, 0.2f));
        var points = SurfacePoints.Sample(view, 200);
        Assert.All(points, point => Assert.Equal(new Colour32(255, 0, 51), point.Colour));
        Assert.All(points, point => Assert.True(point.Position is { X: >= 0 and <= 2, Y: 5, Z: >= 0 and <= 2 }));
        Assert.InRange(points.Count(point => point.Position.X < 1), 60, 140);
    }
}
