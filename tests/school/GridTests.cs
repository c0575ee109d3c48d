namespace Tests.School;

public class GridTests : EngineTest
{
    static GridManager Grid(Vector3 to, Vector3 spacing, Vector3 position)
    {
        GridManager.Instance.InitGridInfo(new GridDataAgent { renderTo = to, spacing = spacing, position = position });
        return GridManager.Instance;
    }

    [Fact]
    public void Cells_are_numbered_row_by_row_and_column_0_is_the_last()
    {
        var grid = Grid(new Vector3(10, 0, 20), Vector3.One, Vector3.Zero);
        Assert.Equal((1, 0, 2, 1), (grid.GetRowByIndex(10), grid.GetColumnByIndex(10), grid.GetRowByIndex(11), grid.GetColumnByIndex(11)));
        Assert.Equal(9.5f, grid.GetCenterGridPos(1, 0).X);
        Assert.Equal(10, grid.GetGridIndex(2, 0));
        Assert.True(grid.IsIndexOverflow(41, 1) && grid.IsIndexOverflow(0, 1) && !grid.IsIndexOverflow(40, 20));
        Assert.Equal([10, 20], grid.GetMapGrid!.GetGridPosDictByIndex(10, 2, 1).Keys);
    }

    /// <summary>The school's own grid: the hall's cell and the two whose numbers the game knows.</summary>
    [Theory]
    [InlineData(40288, 0, -8)]
    [InlineData(40576, -24, -6)]
    [InlineData(45998, 20, 30)]
    public void A_cell_has_its_place_and_any_point_in_it_finds_it_again(int cell, float x, float z)
    {
        var grid = Grid(new Vector3(300, 0, 340), new Vector3(2), new Vector3(-175, 0.1f, -277));
        var place = grid.GetWorldCenterPosByIndex(cell);
        Assert.Equal(new Vector3(x, 0.1f, z), place);
        foreach (var offset in new Vector3[] { new(0.99f, 5, -0.99f), new(-0.99f, -5, 0.99f), new(-1, 0, -1) })
            Assert.Equal(cell, grid.GetGridIndexByPos(place + offset, ModelPointAnchor.RightTop));
        Assert.Equal(cell + 1, grid.GetGridIndexByPos(place + new Vector3(1, 0, 0), ModelPointAnchor.RightTop));
    }

    [Fact]
    public void Settings_without_cells_leave_those_in_force()
    {
        var grid = Grid(new Vector3(10, 0, 20), Vector3.One, Vector3.Zero);
        grid.InitGridInfo(new GridDataAgent { renderTo = new Vector3(10, 0, 0) });
        grid.InitGridInfo(null);
        Assert.Equal(200, grid.GetMapGrid!.TotalGridCount);
    }
}
