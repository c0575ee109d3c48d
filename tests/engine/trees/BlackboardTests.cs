namespace Tests.Trees;

public class BlackboardTests : EngineTest
{
    [Fact]
    public void Other_types_and_destroyed_objects_are_as_good_as_missing()
    {
        var board = new Blackboard();
        var unit = new SceneObject("unit");
        board.Set("place", Vector3.One);
        board.Set("unit", unit);
        Assert.True(board.TryGet("place", out Vector3 place) && place == Vector3.One);
        Assert.False(board.TryGet("place", out float _));
        Assert.True(board.TryGet("unit", out SceneObject? found) && found == unit);
        unit.DestroyNow();
        Assert.False(board.Has("unit"));
        board.Set("place", 1f);
        Assert.True(board.TryGet("place", out float number) && number == 1);
        board.Set<string?>("place", null);
        Assert.False(board.Has("place"));
    }
}
