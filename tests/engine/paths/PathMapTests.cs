namespace Tests.Paths;

public class PathMapTests
{
    [Fact]
    public void A_map_survives_its_bytes_and_finds_the_cell_of_a_place()
    {
        var map = PathMap.Read(new PathMap(new Vector2(-10, 4), 2, 3, [0, 1, PathMap.Closed, 3, 4, 5]).ToBytes());
        Assert.Equal((3, 2), (map.Columns, map.Rows));
        Assert.Equal((1, 1), map.CellAt(new Vector3(-8.7f, 50, 5.2f)));
        Assert.Equal([true, false, true, false, false], new[] { map.IsOpen(1, 0), map.IsOpen(2, 0), map.IsOpen(2, 1), map.IsOpen(3, 0), map.IsOpen(0, -1) });
    }

    [Theory]
    [InlineData(0)]
    [InlineData(17)]
    [InlineData(36)]
    public void Damaged_bytes_are_refused(int length)
    {
        byte[] bytes = new PathMap(Vector2.Zero, 1, 3, [0, 1, 2, 3, 4, 5]).ToBytes();
        Assert.Throws<InvalidDataException>(() => PathMap.Read(bytes.AsSpan(0, length)));
    }
}
