namespace Tests.Grid;

public class RectGridTests : EngineTest
{
    readonly RectGrid grid = new SceneObject("grid").Add<RectGrid>();

    [Fact]
    public void Coordinates_follow_the_object_and_align_finds_the_middle_of_a_cell()
    {
        grid.Spacing = new Vector3(2);
        grid.Transform.Position = new Vector3(-175, 0.1f, -277);
        grid.Transform.LocalScale = new Vector3(3);
        Assert.Equal(new Vector3(87.5f, 0, 138.5f), grid.ToGrid(new Vector3(0, 0.1f, 0)));
        Assert.Equal(new Vector3(0, 0.1f, 0), grid.ToWorld(new Vector3(87.5f, 0, 138.5f)));

        var thing = new SceneObject("thing").Transform;
        (thing.Position, thing.Euler) = (new Vector3(0.9f, 7, -0.9f), new Vector3(0, 30, 0));
        grid.Align(thing, turn: false);
        Assert.Equal((new Vector3(0, 7, 0), 30), (thing.Position, thing.Euler.Y));

        grid.Transform.Euler = new Vector3(0, 90, 0);
        grid.Align(thing, turn: true);
        Assert.Equal(90, thing.Euler.Y);
        Assert.Equal(0.5f, MathF.Abs(grid.ToGrid(thing.Position).X) % 1, 1e-3f);
    }

    [Fact]
    public void Lines_are_drawn_for_grids_that_want_it_while_a_camera_asks()
    {
        (grid.Spacing, grid.To, grid.From) = (new Vector3(2), new Vector3(10, 0, 20), default);
        App.RunFrames(1);
        Assert.Equal(0, grid.Transform.ChildCount);
        var lines = new SceneObject("camera").Add<GridLines>();
        App.RunFrames(2);
        var view = grid.Object.Below<MeshView>()!;
        Assert.Equal((11 + 6) * 12, view.Mesh!.Indices.Length);
        Assert.Equal(new Vector3(10, 0, 20), new Vector3(MathF.Round(view.WorldBounds.Size.X), 0, MathF.Round(view.WorldBounds.Size.Z)));
        grid.Hide = true;
        App.RunFrames(1);
        Assert.False(view.Enabled);
        (grid.Hide, grid.HideAxis) = (false, [true, true, false]);
        App.RunFrames(1);
        Assert.True(view.Enabled);
        Assert.Equal(6 * 12, view.Mesh!.Indices.Length);
        lines.Enabled = false;
        Assert.False(view.IsAlive());
    }
}
