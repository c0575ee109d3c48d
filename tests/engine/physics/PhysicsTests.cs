namespace Tests.PhysicsOfShapes;

public class PhysicsTests : EngineTest
{
    static readonly List<string> Heard = [];

    public class Listener : Component
    {
        protected override void OnEntered(Collider other) => Heard.Add($"{Name} enters {other.Name}");
        protected override void OnInside(Collider other) => Heard.Add($"{Name} in {other.Name}");
        protected override void OnLeft(Collider other) => Heard.Add($"{Name} leaves {other.Name}");
    }

    public PhysicsTests() => Heard.Clear();

    static T Make<T>(string name, Vector3 position, int layer = 0) where T : Collider, new()
    {
        var thing = new SceneObject(name) { Layer = layer };
        thing.Transform.Position = position;
        return thing.Add<T>();
    }

    static BoxShape Building(string name, float x, float z = 0)
    {
        var building = Make<BoxShape>(name, new Vector3(x, 0, z));
        (building.Size, building.Centre, building.IsTrigger) = (new Vector3(6, 8, 6), new Vector3(0, 4, 0), true);
        building.Object.Add<Listener>();
        return building;
    }

    static float Down(Vector3 from, int mask = -1) => Physics.Ray(from, new Vector3(0, -50, 0), 100000, mask, out var hit) ? hit.Point.Y : float.NaN;

    /// <summary>A slope of two triangles: height = x / 2, from −100 to 100.</summary>
    static MeshShape Slope(string name, int layer)
    {
        var slope = Make<MeshShape>(name, Vector3.Zero, layer);
        slope.Mesh = new Mesh("slope", [At(-100, -100), At(-100, 100), At(100, 100), At(100, -100)], [0, 1, 2, 0, 2, 3]);
        return slope;

        static Vertex At(float x, float z) => new(new Vector3(x, x / 2, z), Vector3.UnitY, default, default);
    }

    [Fact]
    public void Rays_meet_the_nearest_shape_of_their_layers_as_the_transforms_stand()
    {
        Slope("ground", layer: 3);
        var box = Make<BoxShape>("box", new Vector3(20, 20, 0));
        box.Transform.LocalScale = new Vector3(2, 4, 2);
        Assert.Equal(22, Down(new(20.5f, 40, 0.5f)));
        Assert.Equal(10.25f, Down(new(20.5f, 40, 0.5f), 1 << 3), 1e-4f);
        box.Transform.Position = new Vector3(-300, 20, 7);
        Assert.Equal((10.25f, 22), (Down(new(20.5f, 40, 0.5f)), Down(new(-300, 40, 7))));
        box.Enabled = false;
        Assert.Equal(float.NaN, Down(new(-300, 40, 7)));
        box.Enabled = true;
        box.Object.SetActive(false);
        Assert.Equal(float.NaN, Down(new(-300, 40, 7)));

        // a long slanted ray goes through many cells and stops where the slope begins
        Assert.True(Physics.Ray(new Vector3(90, 80, 3), new Vector3(-1, -1, 0), float.PositiveInfinity, -1, out var hit));
        Assert.Equal("ground", hit.Object.Name);
        Assert.Equal(70 * MathF.Sqrt(2), hit.Distance, 0.001f);
        Assert.False(Physics.Ray(new Vector3(90, 80, 3), new Vector3(-1, -1, 0), hit.Distance - 0.1f, -1, out _));
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(0.3f, 1.9f)]
    [InlineData(0.4f, 1.8f)]
    [InlineData(0.51f, float.NaN)]
    public void A_capsule_is_round_at_its_ends(float x, float height)
    {
        var capsule = Make<CharacterCapsule>("unit", new Vector3(5, 0, 5));
        (capsule.Radius, capsule.Height, capsule.Centre) = (0.5f, 2, new Vector3(0, 1, 0));
        Assert.Equal(height, Down(new Vector3(5 + x, 10, 5)), 1e-4f);
        Assert.True(capsule.Ray(new Vector3(0, 1, 5), Vector3.UnitX, 10, out var side));
        Assert.Equal(4.5f, side.Distance, 1e-5f);
        Assert.False(capsule.Ray(new Vector3(5, 1, 5), Vector3.UnitX, 10, out _));
    }

    /// <summary>Models wait for their turn far out, where neighbouring numbers lie far apart.</summary>
    [Fact]
    public void A_ray_that_meets_nothing_ends_also_towards_what_is_parked()
    {
        Make<BoxShape>("near", Vector3.Zero);
        Make<BoxShape>("parked", new Vector3(-10000));
        for (int i = 1; i < 2000; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4000);
            Assert.False(Physics.Ray(new Vector3(3, 60, 77), new Vector3(-sin, i % 7 * -0.4f, -cos), float.PositiveInfinity, 1 << 9, out _));
        }
        Assert.True(Physics.Ray(new Vector3(-3), new Vector3(-1), float.PositiveInfinity, -1, out var hit));
        Assert.Equal("parked", hit.Collider.Object.Name);
    }

    [Fact]
    public void A_flat_box_is_hit_and_a_turned_one_too()
    {
        var grid = Make<BoxShape>("grid", new Vector3(-175, 0.1f, -277));
        (grid.Size, grid.Centre) = (new Vector3(300, 0, 340), new Vector3(150, 0, 170));
        Assert.True(grid.Ray(new Vector3(0, 50, 0), new Vector3(0.5f, -1, 0), float.MaxValue, out var hit));
        Assert.Equal(0.1f, hit.Point.Y, 1e-4f);
        grid.Transform.Euler = new Vector3(0, 90, 0);
        Assert.False(grid.Ray(new Vector3(0, 50, 0), -Vector3.UnitY, float.MaxValue, out _));
        Assert.True(grid.Ray(new Vector3(-100, 50, -400), -Vector3.UnitY, float.MaxValue, out _));
    }

    [Fact]
    public void Neighbours_do_not_meet_and_overlapping_buildings_hear_of_it_until_they_part()
    {
        Building("a", 0);
        var b = Building("b", 6);
        App.RunFrames(2);
        Assert.Empty(Heard);

        b.Transform.Position = new Vector3(5, 0, 5);
        App.RunFrames(1);
        Assert.Equal(["b enters a", "a enters b"], Heard);
        Heard.Clear();
        App.RunFrames(1);
        Assert.Equal(["b in a", "a in b"], Heard);
        Heard.Clear();
        b.Transform.Euler = new Vector3(0, 45, 0);
        App.RunFrames(1);
        Assert.Equal(["b in a", "a in b"], Heard);
        Heard.Clear();
        // the corner of a turned box reaches farther than its side
        b.Transform.Position = new Vector3(7, 0, 0);
        App.RunFrames(1);
        Assert.Equal(["b in a", "a in b"], Heard);
        Heard.Clear();
        b.Transform.Position = new Vector3(7.3f, 0, 0);
        App.RunFrames(1);
        Assert.Equal(["b leaves a", "a leaves b"], Heard);
    }

    /// <summary>As an effect that is used again.</summary>
    [Fact]
    public void Whoever_was_switched_off_and_on_meets_the_others_anew()
    {
        Building("a", 0);
        var b = Building("b", 2);
        App.RunFrames(1);
        Heard.Clear();
        b.Object.SetActive(false);
        b.Object.SetActive(true);
        App.RunFrames(1);
        Assert.Equal(["a enters b", "b enters a"], Heard.Order());
    }

    [Fact]
    public void A_body_hears_for_the_colliders_below_it_and_slopes_meet_what_stands_on_them()
    {
        var unit = new SceneObject("unit");
        unit.Add<Body>();
        unit.Add<Listener>();
        var model = new SceneObject("model", unit.Transform).Add<CapsuleShape>();
        new SceneObject("sword", unit.Transform).Add<BoxShape>().IsTrigger = true;
        var slope = Slope("slope", layer: 0);
        slope.IsTrigger = true;
        unit.Transform.Position = new Vector3(50, 25.4f, 0);
        App.RunFrames(1);
        Assert.Equal(["unit enters slope", "unit enters slope"], Heard);
        Heard.Clear();
        unit.Transform.Position = new Vector3(50, 26.3f, 0);
        App.RunFrames(1);
        Assert.Equal(["unit leaves slope", "unit leaves slope"], Heard);
        Assert.Equal([model], Physics.Overlap(new Vector3(50, 27.5f, 0), 0.5f));
        Assert.Equal(3, Physics.Overlap(new Vector3(50, 26.3f, 0), 2).Length);
    }

    [Fact]
    public void Who_vanishes_has_left_and_solid_things_hear_nothing()
    {
        var a = Building("a", 0);
        var b = Building("b", 2);
        var solid = Building("solid", 3);
        solid.IsTrigger = false;
        App.RunFrames(1);
        Assert.Equal(6, Heard.Count);
        Heard.Clear();
        b.Object.DestroyNow();
        a.Enabled = false;
        App.RunFrames(1);
        Assert.Equal(["a leaves b", "a leaves solid", "solid leaves a", "solid leaves b"], Heard.Order());
        Heard.Clear();
        a.IsTrigger = false;
        a.Enabled = true;
        App.RunFrames(2);
        Assert.Empty(Heard);
    }
}
