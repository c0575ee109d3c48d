namespace Tests;

public class PathManagerTests : EngineTest
{
    [Fact]
    public void Places_are_tried_and_each_question_is_answered_once()
    {
        // a strip of ground ten cells long, with a hole in its middle
        float[] heights = new float[10];
        heights[5] = PathMap.Closed;
        var paths = AStarPathManager.Instance;
        paths.InitPath(new PathMap(Vector2.Zero, 1, 10, heights).ToBytes());
        var answers = new List<string>();
        paths.CheckValidPos(new Vector3(2, 0, 0), isValid => answers.Add("ground " + isValid));
        paths.CheckValidPos(new Vector3(400, 0, 0), isValid => answers.Add("far away " + isValid));
        paths.StartPath(Vector3.Zero, new Vector3(4, 0, 0), path => answers.Add("way " + path.Points[^1].X));
        Assert.Empty(answers);
        App.RunFrames(5);
        Assert.Equal(["ground True", "far away False", "way 4"], answers);
    }
}
