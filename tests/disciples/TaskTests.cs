using Tests.Trees;

namespace Tests.Disciples;

/// <summary>Hears the messages of trees.</summary>
[InContent]
public sealed class MessageListener : Component
{
    public readonly List<string> Heard = [];

    [ByName] void Plain() => Heard.Add("plain");

    [ByName] void Flag(bool value) => Heard.Add($"flag {value}");

    [ByName] void Number(int value) => Heard.Add($"number {value}");
}

public class TaskTests : EngineTest
{
    readonly SceneObject unit = new("unit");
    readonly MessageListener listener;
    int runs;

    public TaskTests()
    {
        ContentTypes.Add(typeof(PathWalk).Assembly);
        ContentTypes.Add(typeof(TaskTests).Assembly);
        listener = unit.Add<MessageListener>();
    }

    Blackboard Run(string text, int frames = 1, Action<Blackboard>? prepare = null)
    {
        // under one name the unit would keep the first of them
        var tree = TreeFile.Read(text, $"ai_{++runs}");
        prepare?.Invoke(tree.LocalBoard);
        var owner = tree.Start(unit);
        App.RunFrames(frames);
        return owner.Tree!.LocalBoard;
    }

    static T Get<T>(Blackboard board, string name) => board.TryGet(name, out T? value) ? value! : throw new KeyNotFoundException(name);

    [Fact]
    public void A_wait_is_as_long_in_every_run_and_a_variable_keeps_what_is_left()
    {
        var owner = TreeFile.Read("repeat times=2\n  QVAITree.QVWait waitTime=0.1").Start(unit);
        App.RunFrames(4);
        Assert.True(owner.IsRunning);
        Assert.True(App.RunUntil(() => !owner.IsRunning, 5));
        var board = Run("QVAITree.QVWait waitTime=$left", 15, board => board.Set("left", 2f));
        owner.StopTree();
        Assert.Equal(1.5f, Get<float>(board, "left"), 3);
    }

    [Fact]
    public void Messages_reach_the_unit_its_parent_and_others()
    {
        var parent = new SceneObject("parent");
        var other = parent.Add<MessageListener>();
        unit.Transform.SetParent(parent.Transform);
        Run("""
            QVAITree.QVSendNullMessage messageName=Plain
            QVAITree.QVSendBoolMessage messageName=Flag isTrue=yes
            QVAITree.QVSendCompnentMessage componentName=MessageListener messageName=Number argument=$place
            QVAITree.QVSendParentMessage<bool> methodName=Flag argument=yes
            QVAITree.QVSendMessageByObject<int> methodName=Number sendObject=$other argument=3
            QVAITree.QVSendCompnentMessageByObject messageName=Plain sendObject=$other
            QVAITree.QVSendNullMessage messageName=Nobody
            QVAITree.QVSendNullMessage messageName=Plain delay=0.5
            """, 5, board =>
        {
            board.Set("place", 203);
            board.Set("other", parent);
        });
        Assert.Equal(["plain", "flag True", "number 203"], listener.Heard);
        Assert.Equal(["flag True", "number 3", "plain"], other.Heard);
        App.RunFrames(15);
        Assert.Equal("plain", listener.Heard[^1]);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_message_to_a_component_that_is_not_there_is_an_error_and_ends_the_tree()
    {
        Run("QVAITree.QVSendCompnentMessage componentName=Missing messageName=Plain\nQVAITree.QVSendNullMessage messageName=Plain");
        Run("QVAITree.QVSendCompnentMessageByObject messageName=Plain");
        Assert.Empty(listener.Heard);
        Assert.Equal(2, Errors.Count);
        Assert.StartsWith("Send Object Can't be empty!", Errors[1]);
    }

    [Theory]
    [InlineData("ignoreAxis=y minVectorList=1,2,3 maxVectorList=4,9,6", "1,2,3", "4,2,6")]
    [InlineData("minVectorList=\"1,2,3;1,2,3\" maxVectorList=\"1,2,3;1,2,3\"", "1,2,3", "1,2,3")]
    [InlineData("minVectorList=1,2,3", "0,0,0", "0,0,0")]
    public void A_point_is_drawn_in_one_of_the_boxes(string settings, string lowest, string highest)
    {
        var point = Get<Vector3>(Run($"QVAITree.QVListRandomVector3 resultVector=$point {settings}"), "point");
        var (low, high) = (Read(lowest), Read(highest));
        Assert.Equal(point, Vector3.Clamp(point, low, high));

        static Vector3 Read(string text) => text.Split(',').Select(float.Parse).ToArray() is var n ? new Vector3(n[0], n[1], n[2]) : default;
    }

    [Fact]
    public void A_point_around_the_unit_keeps_its_height_when_told()
    {
        unit.Transform.Position = new Vector3(10, 5, 20);
        var point = Get<Vector3>(Run("QVAITree.QVRandomVector3 isSelfTarget=yes minRange=1,1,1 maxRange=2,2,2 ignoreAxis=y resultVector=$point"), "point");
        Assert.Equal(5, point.Y);
        Assert.InRange(point.X, 11, 12);
        Run("QVAITree.QVSetPosition targetVector=1,2,3 ignoreAxis=x");
        Assert.Equal(new Vector3(10, 2, 3), unit.Transform.Position);
    }

    [Theory]
    [InlineData(2, 3, 8, 2, 8)]
    [InlineData(2, 3, 8, 12, -2)]
    [InlineData(9, 1, 8, 0, 10)]
    public void Time_that_has_passed_is_skipped_on_the_way(int at, float moved, float distance, float remaining, int expected)
    {
        var way = Enumerable.Range(0, 10).Select(i => new Vector3(i, 0, moved)).ToList();
        var board = Run("QVAITree.QVSetRemainPathPos currentPoint=$at vectorPath=$way targetPos=$goal remainTime=$left", 1, board =>
        {
            board.Set("at", at);
            board.Set("way", way);
            board.Set("goal", new Vector3(0, 0, distance));
            board.Set("left", remaining);
        });
        bool isPlaced = expected is >= 0 and < 10;
        Assert.Equal(isPlaced ? new Vector3(expected, 0, moved) : Vector3.Zero, unit.Transform.Position);
        Assert.Equal(isPlaced ? 0 : expected, Get<int>(board, "at"));
        Assert.Equal(isPlaced ? 0 : 10, way.Count);
    }

    [Fact]
    public void The_rest_of_a_way_is_estimated()
    {
        var way = new List<Vector3>(new Vector3[6]);
        const string text = "QVAITree.QVCalRemainPathTime currentPoint=2 vectorPath=$way targetPos=$goal remainTime=$time";
        Assert.Equal(2, Get<float>(Run(text, 1, board => Set(board, 8)), "time"));
        Assert.Equal(4, Get<float>(Run(text, 1, board => Set(board, 0)), "time"));

        void Set(Blackboard board, float distance)
        {
            board.Set("way", way);
            board.Set("goal", new Vector3(distance, 0, 0));
        }
    }

    [Fact]
    public void Parts_are_found_by_name_or_number()
    {
        var first = new SceneObject("first", unit.Transform).Add<Animator>();
        var second = new SceneObject("second", unit.Transform).Add<Animator>();
        var board = Run("""
            QVAITree.QVGetAnimatorComponent animator=$byNumber childIndex=1
            QVAITree.QVGetAnimatorComponent animator=$byName childName=second
            QVAITree.QVGetComponentInChild<Animator> saveAs=$any
            invert
              QVAITree.QVCheckHasAnimator animator=$checked childIndex=3
            QVAITree.QVActiveChildObject childName=first isEnableActive=no
            QVAITree.QVActiveChildObject childIndex=1 isEnableActive=no
            QVAITree.QVActiveChildObject isEnableActive=yes
            invert
              QVAITree.QVCheckObjectIsNull checkObject=$any
            QVAITree.QVSetComponent<Animator> component=$any
            QVAITree.QVCheckObjectIsNull checkObject=$any
            QVAITree.QVSendNullMessage messageName=Plain
            """);
        Assert.Equal([second, second, first], new[] { "byNumber", "byName", "checked" }.Select(name => Get<Animator>(board, name)));
        Assert.True(unit.Active && !first.Object.Active && !second.Object.Active);
        Assert.Single(listener.Heard);
    }

    [Fact]
    public void Conditions_compare_distances_and_wait_for_pauses()
    {
        Run("""
            QVAITree.QVCheckDistanceToPos checkTargetPos=3,4,0 checkType=equal distance=5.02
            QVAITree.QVCheckDistanceToPos checkTargetPos=3,4,0 distance=5.1
            invert
              QVAITree.QVCheckDistanceToPos checkTargetPos=3,4,0 checkType=greater distance=5
            repeat
              invert
                QVAITree.QVCheckPauseDuration minPauseDuration=0.2 maxPauseDuration=0.2
            """, 3);
        var owner = unit.Get<TreeOwner>()!;
        Assert.True(owner.IsRunning);
        App.RunFrames(5);
        Assert.False(owner.IsRunning);
    }

    [Fact]
    public void Without_paths_units_move_straight()
    {
        var owner = TreeFile.Read("QVAITree.QVLookAtPosition lookPosition=5,9,0\nQVAITree.QVMoveTowardsPos targetPos=1,0,0").Start(unit);
        App.RunFrames(1);
        Assert.Equal(90, unit.Transform.Euler.Y, 2);
        Assert.Equal(4 / 30f, unit.Transform.Position.X, 4);
        Assert.True(App.RunUntil(() => !owner.IsRunning, 15));
        Assert.InRange(unit.Transform.Position.X, 0.89f, 1);
    }
}
