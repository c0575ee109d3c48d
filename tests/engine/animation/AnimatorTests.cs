using System.Text.Json.Nodes;

namespace Tests.Animation;

public class AnimatorTests : EngineTest
{
    const string Unit = """
        int iAction
        bool bRun
        trigger rHit rDead
        machine Idle
          state idle start=yes
        machine Motion
          state run tag=Moving
        machine Combo
          state blow loop=no
            to Idle.idle end
        machine "Base Layer"
          state hit loop=no
            to Idle.idle end
          state dead loop=no
        from
          to "Base Layer.dead" rDead
          to "Base Layer.hit" rHit
        from Idle Motion.run
          to Combo.blow iAction=21
          to Motion.run bRun
          to Idle.idle bRun=no
        """;

    static readonly List<string> Heard = [];

    public class Listener : Component
    {
        public Action? Then;

        [ByName]
        void OnEffectFireEvent(string name)
        {
            Heard.Add(name);
            Then?.Invoke();
        }
    }

    readonly Animator animator;

    public AnimatorTests()
    {
        Heard.Clear();
        var unit = new SceneObject("unit");
        unit.Add<Listener>();
        animator = unit.Add<Animator>();
        animator.Rig = MakeRig();
        animator.Controller = Read(Unit);
    }

    /// <summary>An arm of two joints, the second one step in front of the first. A clip turns the first about the vertical axis.</summary>
    static Rig MakeRig()
    {
        JointPlace[] rest = [new(Vector3.Zero, Quaternion.Identity), new(Vector3.UnitZ, Quaternion.Identity)];
        Clip Turning(string name, float length, float from, float to, params ClipEvent[] events) => new(name, length, 2,
            [new(Vector3.Zero, Angles.ToRotation(new(0, from, 0))), rest[1], new(Vector3.Zero, Angles.ToRotation(new(0, to, 0))), rest[1]], new ClipExtras(events));
        return new Rig(["shoulder", "hand"], [-1, 0], rest, [Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, 0, -1)],
        [
            Turning("idle", 1, 0, 0), Turning("run", 0.5f, 90, 90, new ClipEvent(0.25f, "OnEffectFireEvent", "step")),
            Turning("blow", 1, 0, 90, new ClipEvent(0.5f, "OnEffectFireEvent", "blow")), Turning("hit", 0.2f, 0, 0), Turning("dead", 1, 0, 0),
        ]);
    }

    static AnimController Read(string text)
    {
        var mistakes = new List<SourceMistake>();
        var controller = AnimController.Read(text, "unit.controller", mistakes);
        Assert.Empty(mistakes);
        return controller!;
    }

    Vector3 Hand()
    {
        var joints = new Matrix4x4[2];
        animator.WritePose(joints);
        return Vector3.Transform(Vector3.UnitZ, joints[1]);
    }

    [Fact]
    public void Parameters_lead_from_state_to_state_and_every_change_can_be_seen()
    {
        animator.Set("bRun", true);
        animator.Set("unknown", true);
        Assert.True(animator.IsInState("Idle.idle") && !animator.IsChanging());
        App.RunFrames(1);
        Assert.True(animator.IsInState("Idle.idle") && animator.IsChanging());
        Assert.True(App.RunUntil(() => animator.HasTag("Moving"), 6));
        Assert.False(animator.IsChanging());

        // a unit that is just stopping strikes at once
        animator.Set(Animator.Hash("bRun"), false);
        App.RunFrames(1);
        animator.Set("iAction", 21);
        App.RunFrames(1);
        Assert.True(animator.IsInState("Idle.idle") && animator.IsChanging());
        animator.Set("iAction", 0);
        Assert.True(App.RunUntil(() => animator.IsInState("Combo.blow"), 6));
        Assert.True(App.RunUntil(() => animator.IsInState("Idle.idle"), 40));
        Assert.Equal(["blow"], Heard);
    }

    [Fact]
    public void At_one_frame_a_second_nothing_is_skipped()
    {
        Clock.Scale = 30;
        animator.Set("iAction", 21);
        var seen = new List<string>();
        for (int i = 0; i < 5; i++)
        {
            App.RunFrames(1);
            animator.Set("iAction", 0);
            seen.Add($"{(animator.IsInState("Combo.blow") ? "blow" : "idle")}{(animator.IsChanging() ? " left" : "")}");
        }
        Assert.Equal(["idle left", "blow", "blow left", "idle", "idle"], seen);
        Assert.Equal(["blow"], Heard);
        Heard.Clear();
        animator.Set("bRun", true);
        App.RunFrames(4);
        Assert.Equal(6, Heard.Count);
    }

    [Fact]
    public void A_blow_may_end_what_its_unit_was_doing()
    {
        Clock.Scale = 30; // the blow falls in the frame that ends the change to it
        animator.Object.Get<Listener>()!.Then = () =>
        {
            animator.Object.SetActive(false);
            animator.Object.SetActive(true);
        };
        animator.Set("iAction", 21);
        App.RunFrames(1);
        animator.Set("iAction", 0);
        App.RunFrames(1);
        Assert.Equal(["blow"], Heard);
        Assert.True(animator.IsInState("Idle.idle"));
    }

    [Fact]
    public void A_trigger_waits_for_its_change_and_reuse_starts_afresh()
    {
        animator.Object.SetActive(false);
        animator.Set("bRun", true);
        animator.Fire("rDead");
        animator.Object.SetActive(true);
        App.RunFrames(10);
        Assert.True(animator.IsInState("Base Layer.dead"));
        Assert.False(animator.GetBool("rDead"));

        animator.Fire("rHit");
        animator.Object.SetActive(false);
        animator.Object.SetActive(true);
        Assert.True(animator.IsInState("Idle.idle") && animator.GetBool("bRun") && !animator.GetBool("rHit"));

        var copy = animator.Object.Copy().Get<Animator>()!;
        Assert.Same(animator.Controller, copy.Controller);
        animator.Controller = null;
        App.RunFrames(1);
        Assert.False(animator.IsInState("Idle.idle"));
    }

    [Fact]
    public void The_pose_follows_the_clip_and_a_change_blends_without_a_jump()
    {
        App.RunFrames(1);
        Assert.Equal(Vector3.UnitZ, Hand());
        animator.Set("bRun", true);
        var before = Hand();
        for (int i = 0; i < 12; i++)
        {
            // turns back and forth in the middle of the change
            animator.Set("bRun", i is < 3 or > 5);
            App.RunFrames(1);
            Assert.InRange(Vector3.Distance(before, Hand()), 0, 0.5f);
            before = Hand();
        }
        Assert.InRange(Vector3.Distance(Vector3.UnitX, Hand()), 0, 1e-5f);
        animator.Speed = 0;
        animator.Fire("rDead");
        App.RunFrames(20);
        Assert.Equal(before, Hand());
    }

    [Fact]
    public void Events_travel_in_the_extras_of_a_model_file()
    {
        ClipEvent[] events = [new(0.4f, "OnEffectFireEvent", "attack_01"), new(0.35f, "OnAudioFireEvent", "attack_01")];
        var extras = ClipExtras.From(JsonNode.Parse(new ClipExtras(events, 2.5f).ToJson().ToJsonString()));
        Assert.Equal(events, extras.Events);
        Assert.Equal(2.5f, extras.Pace);
        Assert.Empty(ClipExtras.From(null).Events);
    }

    [Fact]
    public void A_faulty_controller_names_every_line()
    {
        var mistakes = new List<SourceMistake>();
        Assert.Null(AnimController.Read("""
            bool bRun bRun
            machine Idle
              state idle colour=red
                to Idle.walk bRun
                to Idle.idle
                to Idle.idle bFly
            from Nowhere
              to Idle.idle end
            """, "bad", mistakes));
        Assert.Equal([1, 3, 4, 5, 6, 7], mistakes.Select(mistake => mistake.Line).Distinct().Order());
    }

    [Fact]
    public void A_curve_is_flat_at_its_keys_and_holds_its_ends()
    {
        var curve = new Curve((0, 1), (2, 3));
        Assert.Equal([1, 1, 2, 3, 3], new float[] { -1, 0, 1, 2, 5 }.Select(curve.At));
        Assert.Equal(1 + 2 * (3 * 0.0625f - 2 * 0.015625f), curve.At(0.5f), 1e-6f);
        curve.AddKey(1, 0, 4, 4);
        Assert.Equal((3, 2, 0), (curve.Count, curve.LastTime, curve.At(1)));
        Assert.Equal(0.04f, curve.At(1.01f), 0.01f);
    }
}
