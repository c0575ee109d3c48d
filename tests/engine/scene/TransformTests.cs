namespace Tests.Scene;

public class TransformTests : EngineTest
{
    [Theory]
    [InlineData(0, -90, 0, 0, 270, 0)]
    [InlineData(10, 180, 0, 10, 180, 0)]
    [InlineData(38, 540, -1, 38, 180, 359)]
    [InlineData(120, 0, 0, 120, 0, 0)]
    public void Set_angles_read_back_exactly_also_below_a_turned_parent(float x, float y, float z, float x2, float y2, float z2)
    {
        var parent = new SceneObject("parent").Transform;
        parent.Euler = new Vector3(0, 33, 0);
        var child = new SceneObject("child", parent).Transform;
        child.LocalEuler = new Vector3(x, y, z);
        Assert.Equal(new Vector3(x2, y2, z2), child.LocalEuler);
        Assert.Equal(new Vector3(x2, y2, z2), child.Object.Copy(parent: parent).Transform.LocalEuler);
        child.Euler = new Vector3(x, y, z);
        Assert.Equal(new Vector3(x2, y2, z2), child.Euler);
    }

    [Fact]
    public void Whole_degrees_stay_whole_through_turned_parents()
    {
        for (int turn = 0; turn < 360; turn += 15)
        {
            for (int own = 0; own < 360; own += 15)
            {
                var parent = new SceneObject("parent").Transform;
                parent.Euler = new Vector3(0, turn, 0);
                var child = new SceneObject("child", parent).Transform;
                child.LocalEuler = new Vector3(0, own, 0);
                Assert.Equal((turn + own) % 360, (int)child.Euler.Y);
                child.SetParent(null);
                Assert.Equal((turn + own) % 360, (int)child.Euler.Y);
            }
        }
    }

    [Fact]
    public void The_world_is_left_handed()
    {
        var thing = new SceneObject("thing").Transform;
        thing.Euler = new Vector3(0, 90, 0);
        Assert.Equal(1, thing.Forward.X, 5);
        thing.Euler = new Vector3(90, 0, 0);
        Assert.Equal(-1, thing.Forward.Y, 5);
        // roll first, then pitch, then yaw
        thing.Euler = new Vector3(30, 90, 90);
        var expected = Vector3.Transform(Vector3.UnitX, Angles.ToRotation(new Vector3(0, 0, 90)));
        expected = Vector3.Transform(expected, Angles.ToRotation(new Vector3(30, 0, 0)));
        expected = Vector3.Transform(expected, Angles.ToRotation(new Vector3(0, 90, 0)));
        Assert.True(Vector3.Distance(expected, thing.Right) < 1e-5f);
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_local_one()
    {
        var parent = new SceneObject("parent").Transform;
        (parent.Position, parent.Euler, parent.LocalScale) = (new Vector3(10, 0, 5), new Vector3(0, 90, 0), new Vector3(2));
        var child = new SceneObject("child").Transform;
        child.Position = new Vector3(1, 2, 3);
        child.SetParent(parent);
        Assert.True(Vector3.Distance(new Vector3(1, 2, 3), child.Position) < 1e-5f);
        parent.Position += new Vector3(1, 0, 0);
        Assert.True(Vector3.Distance(new Vector3(2, 2, 3), child.Position) < 1e-5f);
        child.SetParent(null);
        child.LocalPosition = new Vector3(0, 0, 1);
        child.SetParent(parent, keepWorld: false);
        Assert.True(Vector3.Distance(new Vector3(13, 0, 5), child.Position) < 1e-5f);
        parent.SetParent(child);
        Assert.Single(Errors);
    }
}
