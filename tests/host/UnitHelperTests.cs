namespace Tests;

public class UnitHelperTests : EngineTest
{
    [Theory]
    [InlineData("attack_02", "ComboMachine.attack_02", E_AnimStateType.Attack_02)]
    [InlineData("dead", "Base Layer.dead", E_AnimStateType.Null)]
    [InlineData("hejiu_02", "Base Layer.Hejiu_02", E_AnimStateType.Null)]
    [InlineData("attack_03", "IdleMachine.idle_b", E_AnimStateType.Null)]
    [InlineData("Run", "IdleMachine.idle_b", E_AnimStateType.Null)]
    [InlineData(null, "IdleMachine.idle_b", E_AnimStateType.Null)]
    public void Skill_data_names_animations_shortly(string? name, string path, E_AnimStateType type) =>
        Assert.Equal((path, type), (GameUtil.GetAnimStateNameByShortName(name), GameUtil.GetAnimTypeByShortName(name)));

    [Theory]
    [InlineData(3725, "01:02:05")]
    [InlineData(86405, "1天5秒")]
    [InlineData(86400 + 120, "1天2分钟")]
    [InlineData(90061, "1天1时1分钟")]
    [InlineData(93600, "1天2时0秒")]
    public void Building_time_reads_well(float seconds, string text) => Assert.Equal(text, GameUtil.FormatBuildTime(seconds));

    [Fact]
    public void Parameters_are_set_by_the_first_letter_of_their_name()
    {
        var animator = new SceneObject("unit").Add<Animator>();
        const string controller = "bool bDazuo\nint iAction xOther\nmachine IdleMachine\n  state idle_a";
        animator.Controller = AnimController.Read(controller, "unit.controller", []);
        GameUtil.PlayAnim(animator, "bDazuo");
        GameUtil.PlayAnim(animator, "iAction", (sbyte)21);
        GameUtil.PlayAnim(animator, "xOther", 1);
        GameUtil.PlayAnim(null, "bDazuo");
        Assert.Equal((true, 21, 0), (animator.GetBool("bDazuo"), animator.GetInt("iAction"), animator.GetInt("xOther")));
        GameUtil.PlayAnim(animator, "bDazuo", false);
        GameUtil.PlayAnim(animator, "iAction");
        Assert.Equal((false, 0), (animator.GetBool("bDazuo"), animator.GetInt("iAction")));
        Assert.True(GameUtil.IsHasAnimClip(animator.Object, "idle_a"));
        Assert.False(GameUtil.IsHasAnimClip(animator, "run"));
    }

    [Fact]
    public void Units_face_their_target_without_tilting()
    {
        Transform me = new SceneObject("me").Transform, target = new SceneObject("target").Transform;
        target.Position = new Vector3(0, 5, 0);
        me.Euler = new Vector3(0, 30, 0);
        GameUtil.LookAtTarget(me, target, smooth: false);
        Assert.Equal(30, me.Euler.Y);
        target.Position = new Vector3(3, 5, 0);
        GameUtil.LookAtTarget(me, target, smooth: false);
        Assert.Equal(new Vector3(0, 90, 0), me.Euler);
    }

    [Fact]
    public void Units_are_set_down_on_the_ground_alone()
    {
        Layers.Set("Ground", 9);
        var ground = new SceneObject("ground");
        ground.Transform.Position = new Vector3(0, -3, 0);
        ground.Add<BoxShape>().Size = new Vector3(10, 2, 10);
        var unit = new SceneObject("unit").Transform;
        Util.SetPosYFromGround(unit);
        Assert.Equal(0, unit.Position.Y);
        ground.Layer = 9;
        Util.SetPosYFromGround(unit);
        Assert.Equal(-2, unit.Position.Y, 4);
    }

    [Fact]
    public void Objects_go_back_to_their_origin_or_out_of_sight()
    {
        var parent = new SceneObject("parent").Transform;
        var child = new SceneObject("child", parent).Transform;
        (parent.Position, child.LocalPosition, child.LocalScale) = (new Vector3(5), new Vector3(1), new Vector3(2));
        Util.ResetTransform(child, isPos: true, isRot: true, isScale: false, isLocal: true);
        Assert.Equal((new Vector3(5), new Vector3(2)), (child.Position, child.LocalScale));
        Util.ResetTransform(child, isPos: true, isRot: true, isScale: true, isLocal: false);
        Assert.Equal((Vector3.Zero, Vector3.One), (child.Position, child.LocalScale));
        Util.SetGoGroupActive(parent.Object, isActive: false);
        Assert.Equal((new Vector3(-20000), true), (parent.Position, parent.Object.Active));
    }
}
